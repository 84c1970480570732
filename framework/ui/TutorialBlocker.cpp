#include "framework/ui/TutorialBlocker.h"

namespace framework {

void TutorialBlocker::Describe(engine::Descriptor<TutorialBlocker>& d) {
    d.Field("_switch", &TutorialBlocker::_switch).Required();
}

}  // namespace framework
