#include "framework/core/DevTools.h"

namespace framework {

bool DevTools::Enabled() const {
    return DEVELOPER_TOOLS;
}

}  // namespace framework
