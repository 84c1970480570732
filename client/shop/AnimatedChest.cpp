/*
 * Starts the opening through the animator's parameters, and passes the animation's two calls on to
 * the actions that have been set. While an action is unset, its call does nothing.
 */
#include "client/shop/AnimatedChest.h"

namespace client {
namespace {

constexpr engine::NameHash OPEN("open");
constexpr engine::NameHash IS_MULTIPLE("isMultiple");

}  // namespace

void AnimatedChest::Describe(engine::Descriptor<AnimatedChest>& d) {
    d.RequiredFields<&AnimatedChest::_animator>();
    d.Methods<&AnimatedChest::OpeningChest, &AnimatedChest::ShowRewards>();
}

void AnimatedChest::Open(engine::Animator& animator, bool isMultiple) {
    animator.ResetTrigger(OPEN);
    // Set before the trigger, so that the flag is in place when the opening begins.
    animator.SetBool(IS_MULTIPLE, isMultiple);
    animator.SetTrigger(OPEN);
}

void AnimatedChest::OpeningChest() {
    if (_openingChestAction) _openingChestAction();
}

void AnimatedChest::ShowRewards() {
    if (_showRewardsAction) _showRewardsAction();
}

}  // namespace client
