/*
 * Shows the multiplier of a streak on one bar and the time until it expires on another. `Setup`
 * reads the streak for a battle, sets everything at once and, if there is an end time, starts a
 * routine that keeps calling `UpdateStreak`. It can be called repeatedly: each call replaces the
 * routine and the timer of the one before. Without a streak, the values fall back to 0 and the
 * timer is hidden.
 */
#include "client/events/BossEventStreakBehaviour.h"

#include "client/core/GameServices.h"
#include "engine/motion/tween/Tweens.h"
#include "framework/core/Bind.h"
#include "game/model/BossEvents.h"
#include "game/model/Root.h"

namespace client {
namespace {

constexpr engine::NameHash STREAK("streak");
/// The values for which the bars of the streak and of its timer are full.
constexpr float STREAK_MAX_VALUE = 20;
// Ten minutes, in the same unit as the timestamps.
constexpr float STREAK_TIMER_MAX_SECONDS = 10 * 60;
constexpr float FILL_SECONDS = 2;

}  // namespace

void BossEventStreakBehaviour::Describe(engine::Descriptor<BossEventStreakBehaviour>& d) {
    using Streak = BossEventStreakBehaviour;
    d.RequiredFields<&Streak::_switch, &Streak::_value, &Streak::_progressBar, &Streak::_timer,
                     &Streak::_timerBar, &Streak::_animator>();
}

void BossEventStreakBehaviour::Setup(std::int64_t battleId, std::function<void()> onStreakExpired) {
    const auto* const streaks = GameServices::Data(&game::model::Root::bossEventStreaks);
    const auto streak =
        streaks ? streaks->GetBossEventStreak(battleId, GameServices::GetCurrentTimestamp()) : nullptr;
    const std::int64_t end = streak ? ValueOf(streak->expiredTimestamp) : 0;
    const float multiplier = streak ? ValueOf(streak->multiplier) : 0;
    // Must be read before the next line overwrites the state. It's true if a streak was already
    // showing.
    const bool isChange = _switch->State() == 1;
    _switch->SetState(streak != nullptr);
    UpdateStreak(end, false);
    // Otherwise the earlier routine would go on setting the bar to the old end time.
    StopRoutine(_updates);
    // Depends on the end time, not on the streak itself: a streak without an end time is shown,
    // but without a timer.
    if (end > 0) {
        _timer->SetTimer(GameServices::GetCurrentTimestamp, end, std::move(onStreakExpired));
        const auto update = framework::Bind(this, [this, end] { UpdateStreak(end, true); });
        if (auto* const runner = GameServices::CoroutineRunner())
            _updates = runner->Repeat(&Owner(), update, 1);
    } else {
        _timer->StopAndHideTimer();
    }
    _progressBar->SetupValue(multiplier / STREAK_MAX_VALUE, isChange);
    _value->SetText(multiplier, STREAK_MAX_VALUE);
    // The animator gets whole numbers, so a multiplier of 2.5 arrives as 2.
    if (_animator->Owner().IsActive()) _animator->SetInt(STREAK, static_cast<int>(multiplier));
}

void BossEventStreakBehaviour::UpdateStreak(std::int64_t expiredTs, bool animate) {
    // Each update starts a new animation, so the previous one has to end first, or both would
    // change the bar.
    engine::tween::KillAll(*_timerBar);
    const std::int64_t left = expiredTs - GameServices::GetCurrentTimestamp();
    // With 150 seconds left, the bar is filled to 0.25. An expired or missing streak gives 0
    // instead of a negative value.
    const float fill = expiredTs > 0 && left > 0 ? static_cast<float>(left) / STREAK_TIMER_MAX_SECONDS : 0;
    if (animate)
        engine::tween::Fill(*_timerBar, fill, FILL_SECONDS);
    else
        _timerBar->SetFillAmount(fill);
}

}  // namespace client
