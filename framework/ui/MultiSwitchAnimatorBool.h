#pragma once

#include <map>
#include <string>

#include "framework/ui/MultiSwitchWithArray.h"

namespace engine {
class Animator;
}

namespace framework {

/// Sets the animator's bool parameter for the current state, and clears those for the others. An animator
/// loses its parameters when its node is deactivated. The switch sets them again on activation or, if
/// `_persistStateAfterDisable` is off, returns to state -1.
class MultiSwitchAnimatorBool : public MultiSwitchWithArray<std::string> {
public:
    static void Describe(engine::Descriptor<MultiSwitchAnimatorBool>& d);

    bool PersistStateAfterDisable() const { return _persistStateAfterDisable; }
    using BasicMultiSwitch::SetState;
    void SetState(int state, bool persistStateAfterDisable);

private:
    void OnEnable() override;
    void OnDisable() override;
    void SetObject(const std::string& name, bool isSelected, Mode animationMode) override;

    engine::Ref<engine::Animator> _animator;
    bool _persistStateAfterDisable = true;
    std::map<std::string, bool> _animatorValues;
};

}  // namespace framework
