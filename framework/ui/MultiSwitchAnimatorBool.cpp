/*
 * Mirrors the state into bool parameters of an animator and remembers each value in a map, from
 * which OnEnable restores them.
 */
#include "framework/ui/MultiSwitchAnimatorBool.h"

#include "engine/motion/animator/Animator.h"

namespace framework {

void MultiSwitchAnimatorBool::Describe(engine::Descriptor<MultiSwitchAnimatorBool>& d) {
    MultiSwitchWithArray::Describe(d);
    d.Fields<&MultiSwitchAnimatorBool::_animator, &MultiSwitchAnimatorBool::_persistStateAfterDisable>();
}

void MultiSwitchAnimatorBool::SetState(int state, bool persistStateAfterDisable) {
    SetState(state);
    _persistStateAfterDisable = persistStateAfterDisable;
}

void MultiSwitchAnimatorBool::OnEnable() {
    if (!_persistStateAfterDisable || !_animator) return;
    for (const auto& [name, value] : _animatorValues) _animator->SetBool(name, value);
}

void MultiSwitchAnimatorBool::OnDisable() {
    if (_persistStateAfterDisable) return;
    // Cleared first, because SetState(-1) can write new false entries through SetObject.
    _animatorValues.clear();
    SetState(-1);
}

void MultiSwitchAnimatorBool::SetObject(const std::string& name, bool isSelected, Mode /*animationMode*/) {
    if (_animator) _animator->SetBool(name, isSelected);
    // Recorded even without an animator. If two states share a name, the selected one is written
    // last, so true remains.
    _animatorValues[name] = isSelected;
}

}  // namespace framework
