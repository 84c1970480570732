#pragma once

#include "framework/core/IDevTools.h"

namespace framework {

/// Enabled in builds configured with DEVELOPER_TOOLS.
class DevTools final : public IDevTools {
public:
    bool Enabled() const override;
};

}  // namespace framework
