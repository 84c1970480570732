#pragma once

#include "client/core/HeldValues.h"
#include "client/core/HomePopup.h"
#include "client/core/HomePopupOpener.h"
#include "client/shop/daily/DailyRewardDisplay.h"
#include "framework/ui/GenericTimerBehaviour.h"
#include "game/model/Player.h"

namespace client {

/// Seven days of rewards, of which the player can collect one a day.
class DailyRewardsPanel final : public HomePopup<>, public framework::Listens<game::model::Player> {
public:
    static constexpr int DAILY_BONUSES_LENGTH = 7;

    static void Describe(engine::Descriptor<DailyRewardsPanel>& d);

    /// Returns the index of the first day on the page that is shown after day `lastBonusNo` has been
    /// collected. After the last day, this is the first page again.
    static int GetStartIndex(int lastBonusNo, int allBonusesCount);

    PanelType Type() const override { return PanelType::DailyRewards; }

    /// Called when a day is tapped. `day` is its index on the page; only the current day can be collected.
    void TryClaimDay(int day);
    void Claim();
    /// Called by the animation.
    void OnCloseAnimationEnd();

    void OnEvent(const game::model::Player& player) override;

private:
    void Setup(const HomePopupConfig& config) override;
    void OnEnable() override;
    void OnDisable() override;

    void Begin();
    void SetupRewards();
    void OnClaimed(bool isSuccess);
    void AnimateClose();
    engine::Routine HandOver();

    std::vector<engine::Ref<DailyRewardDisplay>> _rewards;
    engine::Ref<framework::GenericTimerBehaviour> _timer;
    engine::Ref<engine::Animator> _animator;

    /// Whether the reward has been requested. Reset by `Begin`.
    bool _isClaiming = false;
    int _currentDay = 0;
    HeldValues _held;
};

/// Opens the daily rewards once a day, and again whenever the player returns to the home screen without
/// having collected them.
class DailyRewardsOpener final : public HomePopupOpener {
public:
    static void Describe(engine::Descriptor<DailyRewardsOpener>&) {}

    void OpenPopup(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose) override;

private:
    void OnEnable() override { _offeredDay = 0; }

    /// The day for which the popup was opened last, given by the time at which that day ends. Without it, the
    /// popup would open again at once if the player closes it without collecting the reward.
    std::int64_t _offeredDay = 0;
};

}  // namespace client
