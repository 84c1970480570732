/*
 * Shows one day of the daily rewards and plays its collecting animation. Setup fills the display
 * from a DailyRewardSlot, and OnClaim stores a callback that OnAnimationFinished calls later.
 */
#include "client/shop/daily/DailyRewardDisplay.h"

#include "client/core/GameServices.h"
#include "client/rewards/ItemSlot.h"
#include "framework/core/Bind.h"
#include "game/model/Rewards.h"

namespace client {
namespace {

constexpr engine::NameHash COLLECT("Collect");
constexpr engine::NameHash COLLECTED_STATE("CollectedState");

}  // namespace

void DailyRewardDisplay::Describe(engine::Descriptor<DailyRewardDisplay>& d) {
    using Display = DailyRewardDisplay;
    d.RequiredFields<&Display::_rewardSlots, &Display::_dayTextSetter, &Display::_stateSwitch,
                     &Display::_rewardsParent>();
    // The animator is optional, so it is checked before each use.
    d.Fields<&Display::_scaleAmountForMultipleRewards, &Display::_animator>();
    d.Methods<&Display::OnAnimationFinished>();
}

void DailyRewardDisplay::Setup(const DailyRewardSlot& slot) {
    SetAnimatorState(slot.state);
    _dayTextSetter->SetText(slot.dayNo);
    // The day's entry or its reward may be missing. Either way the list is empty and no items are
    // shown.
    const bool hasReward = slot.reward && slot.reward->reward;
    const game::model::ItemConfigs items =
        hasReward ? slot.reward->reward->Get() : game::model::ItemConfigs();
    _rewardSlots->RebuildSlots<ItemSlot>(items, [&slot](ItemSlot& itemSlot, const auto& item) {
        // Set before the item is handed to its slot, so that Setup already sees it.
        item->isTaken = slot.state == DailyRewardSlot::SlotState::Claimed;
        itemSlot.Setup(item.get());
    });
    const float scale = items.size() > 1 ? _scaleAmountForMultipleRewards : 1;
    _rewardsParent->SetLocalScale({scale, scale, scale});
    _stateSwitch->SetState(slot.state);
}

void DailyRewardDisplay::OnClaim(std::function<void()> onAnimationFinished) {
    _onClaimAnimationFinished = std::move(onAnimationFinished);
    if (_animator) _animator->SetTrigger(COLLECT);
}

void DailyRewardDisplay::OnAnimationFinished() {
    if (_onClaimAnimationFinished) _onClaimAnimationFinished();
}

void DailyRewardDisplay::SetAnimatorState(DailyRewardSlot::SlotState state) {
    auto* const runner = GameServices::CoroutineRunner();
    if (!_animator || !runner) return;
    const auto show = [this, state] {
        _animator->Rebind();
        // The animator receives the enum's number, for example 1 for ToClaimToday, so these values
        // must not be reordered.
        _animator->SetInt(COLLECTED_STATE, static_cast<int>(state));
    };
    // Runs a frame later, when the caller's slot may be gone, so the lambda holds a copy of the
    // state.
    runner->ScheduleWithFrames(1, framework::Bind(this, show));
}

}  // namespace client
