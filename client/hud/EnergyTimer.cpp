/*
 * Starts or hides the energy countdowns whenever `Refresh` runs, depending on whether the time of
 * full energy still lies ahead. The end times come from `PlayerHandler`, and the time of the last
 * renewal from the player's data.
 */
#include "client/hud/EnergyTimer.h"

#include "client/core/GameServices.h"
#include "framework/core/TimeUtils.h"
#include "game/model/Root.h"
#include "game/rules/PlayerHandler.h"

namespace client {

using framework::GenericTimerBehaviour;
using game::model::Root;

void EnergyTimer::Describe(engine::Descriptor<EnergyTimer>& d) {
    d.Fields<&EnergyTimer::_timerToMax, &EnergyTimer::_timerToNext, &EnergyTimer::_lastRenew>();
}

void EnergyTimer::Refresh() {
    const auto* const player = GameServices::Data(&Root::player);
    const auto* const handler = GameServices::GetService<game::PlayerHandler>();
    const bool isRenewing =
        player && handler && GameServices::GetCurrentTimestamp() < handler->MaxEnergyTimestamp();
    const auto show = [isRenewing](const engine::Ref<GenericTimerBehaviour>& timer, std::int64_t end) {
        if (!timer) return;
        isRenewing ? timer->SetTimer(GameServices::GetCurrentTimestamp, end, {}) : timer->StopAndHideTimer();
    };
    // `handler` may be null, but not while `isRenewing` is true. The 0 is never shown, as `show`
    // then hides the timer.
    show(_timerToMax, isRenewing ? handler->MaxEnergyTimestamp() : 0);
    show(_timerToNext, isRenewing ? handler->NextEnergyTimestamp() : 0);
    if (!_lastRenew) return;
    _lastRenew->Owner().SetActive(isRenewing);
    if (isRenewing) ShowLastRenewal();
}

// Needs `_lastRenew` to be set; `Refresh` checks this first.
void EnergyTimer::ShowLastRenewal() {
    const std::int64_t time =
        GameServices::Data(&Root::player, &game::model::Player::energyLastRenewTimestamp);
    _lastRenew->SetText(
        framework::SafeFormat("{0:HH:mm:ss}", framework::TimeUtils::TimestampToDateTime(time)));
}

}  // namespace client
