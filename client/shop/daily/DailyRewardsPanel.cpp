/*
 * Runs the daily rewards popup from opening to closing. Setup leads to Begin, which fills the page
 * and starts the opening animation, and Claim requests the reward. After a success, OnClaimed
 * starts the collecting animation, whose end calls AnimateClose; the closing animation then calls
 * OnCloseAnimationEnd, and HandOver releases the held rewards and closes the popup.
 * DailyRewardsOpener decides whether the popup opens at all.
 */
#include "client/shop/daily/DailyRewardsPanel.h"

#include <algorithm>

#include "client/core/PanelsManager.h"
#include "framework/core/Bind.h"
#include "framework/core/Format.h"
#include "framework/core/Logger.h"
#include "game/actions/Gameplay.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

using game::model::Player;
using game::model::Root;

namespace {

constexpr engine::NameHash OPEN("Open");
constexpr engine::NameHash CLOSE("Close");
constexpr engine::NameHash COLLECTED("Collect");
constexpr engine::NameHash DAY("Day");

}  // namespace

void DailyRewardsPanel::Describe(engine::Descriptor<DailyRewardsPanel>& d) {
    using Panel = DailyRewardsPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_rewards, &Panel::_timer, &Panel::_animator>();
    d.Methods<&Panel::TryClaimDay, &Panel::Claim, &Panel::OnCloseAnimationEnd>();
}

int DailyRewardsPanel::GetStartIndex(int lastBonusNo, int allBonusesCount) {
    // The integer division rounds down to the start of a page: 9 of 14 gives 9 / 7 * 7 = 7, and 14
    // of 14 gives 0.
    return lastBonusNo < allBonusesCount ? lastBonusNo / DAILY_BONUSES_LENGTH * DAILY_BONUSES_LENGTH : 0;
}

void DailyRewardsPanel::TryClaimDay(int day) {
    if (day == _currentDay) Claim();
}

void DailyRewardsPanel::Claim() {
    // Ignores further taps while a request is under way, and also after a success, since only
    // Begin clears the flag.
    if (_isClaiming) return;
    if (!IsDailyRewardDue()) {
        if (auto* const log = framework::Services::Log())
            log->Warning("Trying to claim already claimed daily rewards");
        return ForceCloseAndNotify();
    }
    _isClaiming = true;
    // When the answer is lost, the player's data shows whether the claim went through. If the
    // reward is still due, the popup starts afresh for another try; otherwise it goes on as after
    // a success.
    const auto onLost = [this] {
        if (Owner().IsActive()) IsDailyRewardDue() ? Begin() : OnClaimed(true);
    };
    if (auto* const game = GameServices::Gameplay())
        game->playerActions.ClaimDailyRewards(
            game->Await(framework::Bind<&DailyRewardsPanel::OnClaimed>(this), framework::Bind(this, onLost)));
}

void DailyRewardsPanel::OnCloseAnimationEnd() {
    StartRoutine(HandOver());
}

void DailyRewardsPanel::OnEvent(const Player& player) {
    // Update the countdown, as a new day may begin while the popup is open.
    _timer->SetTimer(GameServices::GetCurrentTimestamp, ValueOf(player.dailyReloadTimestamp), {});
}

void DailyRewardsPanel::Setup(const HomePopupConfig& config) {
    HomePopup::Setup(config);
    // Animators only move active objects, so wait until the popup is active.
    if (auto* const runner = GameServices::CoroutineRunner())
        runner->ScheduleWithFrames(1, framework::Bind<&DailyRewardsPanel::Begin>(this));
}

void DailyRewardsPanel::OnEnable() {
    Listen(this);
    // Sets the countdown at once from the data already there, without waiting for a change.
    if (const auto* const player = GameServices::Data(&Root::player)) OnEvent(*player);
}

void DailyRewardsPanel::OnDisable() {
    StopListening(this);
    // Show the rewards in the top bar, in case another screen has replaced the popup.
    _held = {};
}

void DailyRewardsPanel::Begin() {
    _animator->Rebind();
    _isClaiming = false;
    SetupRewards();
    _animator->SetTrigger(OPEN);
    // Must follow SetupRewards, which determines `_currentDay`. That index counts from 0, but the
    // animator's days count from 1.
    _animator->SetInt(DAY, _currentDay + 1);
}

void DailyRewardsPanel::SetupRewards() {
    const std::vector<DailyRewardSlot> slots = FindDailyRewards();
    if (slots.empty()) return ForceCloseAndNotify();
    if (auto* const log = framework::Services::Log(); log && slots.size() > _rewards.size())
        log->Error(
            framework::SafeFormat("Wrong daily rewards popup settings, requested: {0}, will display: {1}",
                                  slots.size(), _rewards.size()));
    // Displays without a slot are hidden, and slots without a display are left out.
    for (std::size_t i = 0; i < _rewards.size(); ++i) {
        _rewards[i]->Owner().SetActive(i < slots.size());
        if (i < slots.size()) _rewards[i]->Setup(slots[i]);
    }
    // The next day is marked even if its reward isn't due yet. If no day is marked, the previous
    // index stays.
    const auto next = std::ranges::find(slots, true, &DailyRewardSlot::isNext);
    if (next != slots.end()) _currentDay = static_cast<int>(next - slots.begin());
}

void DailyRewardsPanel::OnClaimed(bool isSuccess) {
    // The answer may arrive after the popup has been closed or replaced.
    if (!Owner().IsActive()) return;
    if (!isSuccess) return ForceCloseAndNotify();
    // Keeps the new rewards held until HandOver releases them or OnDisable drops them.
    if (const auto* const player = GameServices::Data(&Root::player))
        _held = HeldValues(player->UpdateNumber(), HeldValues::REWARDS);
    _animator->SetBool(COLLECTED, true);
    for (const auto& day : _rewards) day->OnClaim(framework::Bind<&DailyRewardsPanel::AnimateClose>(this));
}

void DailyRewardsPanel::AnimateClose() {
    _animator->SetBool(CLOSE, true);
}

// Waits while another panel covers the popup, so that the rewards are released from the current
// day's object when it can be seen.
engine::Routine DailyRewardsPanel::HandOver() {
    while (PanelsManager::IsCovered(Type())) co_await engine::NextFrame();
    const engine::Node& day = _rewards[static_cast<std::size_t>(_currentDay)]->Owner();
    _held.Release(HeldValues::REWARDS, day);
    ForceCloseAndNotify();
}

void DailyRewardsOpener::OpenPopup(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose) {
    const std::int64_t day = GameServices::Data(&Root::player, &Player::dailyReloadTimestamp);
    const bool isDue = !GameServices::IsAnyTutorialActive() && IsDailyRewardDue();
    // A `day` of 0 means that the time is unknown. It must not be compared, as it would equal an
    // `_offeredDay` that isn't set.
    if (!isDue || (day != 0 && day == _offeredDay) || FindDailyRewards().empty()) return onOpen(false);
    const auto remember = [this, onOpen = std::move(onOpen), day](bool isOpened) {
        // Remembered only if the popup did open, so a failed attempt can be repeated.
        if (isOpened) _offeredDay = day;
        onOpen(isOpened);
    };
    Open(PanelType::DailyRewards, framework::MakeConfig(HomePopupConfig{std::move(onClose)}), remember);
}

}  // namespace client
