#include "framework/ui/BasicMultiSwitch.h"

#include <utility>

namespace framework {

void BasicMultiSwitch::Describe(engine::Descriptor<BasicMultiSwitch>& d) {
    d.Base<MultiSwitch>();
    d.Fields<&BasicMultiSwitch::_defaultValueOnAwake>();
}

void BasicMultiSwitch::SetState(int value, Mode animationMode) {
    SetStateInternal(std::exchange(_state, value), value, animationMode);
}

void BasicMultiSwitch::Awake() {
    if (_defaultValueOnAwake != -1 && _state == -1) SetState(_defaultValueOnAwake, Mode::ForceInstant);
}

}  // namespace framework
