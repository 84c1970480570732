#pragma once

#include "client/shop/daily/DailyRewardSlot.h"
#include "engine/motion/animator/Animator.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/Slots.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// A day's number and rewards in the popup with the daily rewards.
class DailyRewardDisplay final : public engine::Component {
public:
    static void Describe(engine::Descriptor<DailyRewardDisplay>& d);

    void Setup(const DailyRewardSlot& slot);
    /// Called for all days when a reward is collected. Only the day with that reward plays its animation, and
    /// then calls `onAnimationFinished`.
    void OnClaim(std::function<void()> onAnimationFinished);
    /// Called by the animation.
    void OnAnimationFinished();

private:
    void SetAnimatorState(DailyRewardSlot::SlotState state);

    engine::Ref<framework::Slots> _rewardSlots;
    engine::Ref<framework::TextSetter> _dayTextSetter;
    engine::Ref<framework::MultiSwitch> _stateSwitch;
    engine::Ref<engine::Node> _rewardsParent;
    /// The scale of the rewards if there are several, so that they fit.
    float _scaleAmountForMultipleRewards = 1;
    engine::Ref<engine::Animator> _animator;

    std::function<void()> _onClaimAnimationFinished;
};

}  // namespace client
