#pragma once

#include "client/shop/daily/DailyRewardSlot.h"
#include "engine/motion/animator/Animator.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/Slots.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// A day and what it brings.
class DailyRewardDisplay final : public engine::Component {
public:
    static void Describe(engine::Descriptor<DailyRewardDisplay>& d);

    void Setup(const DailyRewardSlot& slot);
    /// The action follows when the animation of the day that is collected has ended.
    void OnClaim(std::function<void()> onAnimationFinished);
    /// For the animation.
    void OnAnimationFinished();

private:
    void SetAnimatorState(DailyRewardSlot::SlotState state);

    engine::Ref<framework::Slots> _rewardSlots;
    engine::Ref<framework::TextSetter> _dayTextSetter;
    engine::Ref<framework::MultiSwitch> _stateSwitch;
    engine::Ref<engine::Node> _rewardsParent;
    /// So that several fit.
    float _scaleAmountForMultipleRewards = 1;
    engine::Ref<engine::Animator> _animator;

    std::function<void()> _onClaimAnimationFinished;
};

}  // namespace client
