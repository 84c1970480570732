#pragma once

#include "client/core/HeldValues.h"
#include "client/core/HomePopup.h"
#include "client/core/HomePopupOpener.h"
#include "client/shop/daily/DailyRewardDisplay.h"
#include "framework/ui/GenericTimerBehaviour.h"
#include "game/model/Player.h"

namespace client {

/// Seven days of rewards, of which the player collects one a day. Its animations say when it goes on.
class DailyRewardsPanel final : public HomePopup<>, public framework::Listens<game::model::Player> {
public:
    static constexpr int DAILY_BONUSES_LENGTH = 7;

    static void Describe(engine::Descriptor<DailyRewardsPanel>& d);

    /// Where the page begins that follows this day.
    static int GetStartIndex(int lastBonusNo, int allBonusesCount);

    PanelType Type() const override { return PanelType::DailyRewards; }

    /// For the days themselves, by their places on the page: only one of them can be collected.
    void TryClaimDay(int day);
    void Claim();
    /// For the animation.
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

    /// From the claim on, until the popup is opened again.
    bool _isClaiming = false;
    int _currentDay = 0;
    HeldValues _held;
};

/// Once a day, and again whenever the player comes home without having collected it.
class DailyRewardsOpener final : public HomePopupOpener {
public:
    static void Describe(engine::Descriptor<DailyRewardsOpener>&) {}

    void OpenPopup(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose) override;

private:
    void OnEnable() override { _offeredDay = 0; }

    /// By the time at which it ends. A refused claim must not bring the popup back at once, for ever.
    std::int64_t _offeredDay = 0;
};

}  // namespace client
