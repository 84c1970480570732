/*
 * Shows or hides a page through its optional switch; without one, SetState has no effect.
 */
#include "framework/ui/TabInstance.h"

namespace framework {

void TabInstance::Describe(engine::Descriptor<TabInstance>& d) {
    d.Fields<&TabInstance::_visibleSwitch>();
}

void TabInstance::SetState(bool visible, bool instant) {
    using Mode = MultiSwitchAnimationMode;
    // If the change isn't instant, the switch's default mode applies.
    if (_visibleSwitch) _visibleSwitch->SetState(visible, instant ? Mode::ForceInstant : Mode::Default);
}

void TabInstanceGeneric::Describe(engine::Descriptor<TabInstanceGeneric>& d) {
    d.Base<TabInstance>();
    d.Fields<&TabInstanceGeneric::_index>();
}

}  // namespace framework
