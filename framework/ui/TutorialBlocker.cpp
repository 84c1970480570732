/*
 * Declares the switch as a required field, because `ChangeActive` uses it without a check.
 */
#include "framework/ui/TutorialBlocker.h"

namespace framework {

void TutorialBlocker::Describe(engine::Descriptor<TutorialBlocker>& d) {
    d.RequiredFields<&TutorialBlocker::_switch>();
}

}  // namespace framework
