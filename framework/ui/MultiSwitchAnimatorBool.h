#pragma once

#include <map>
#include <string>

#include "framework/ui/MultiSwitchWithArray.h"

namespace engine {
class Animator;
}

namespace framework {

/// Sets one of several bools of an animator, which forgets them each time its object is hidden. The switch
/// tells it again, or else is without a state then.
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
