/*
 * Derives energy times from the last renewal and the renewal interval, which depends on whether
 * the premium pass is active. Each player update cancels the pending request and schedules another
 * for the next renewal. The answer to that request is expected to arrive as a player update, which
 * continues the cycle.
 */
#include "game/rules/PlayerHandler.h"

#include "framework/core/FindService.h"
#include "framework/core/ICoroutineRunner.h"
#include "framework/core/ServiceLocator.h"
#include "game/model/ControlNodes.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "game/model/SeasonPass.h"

namespace game {

PlayerHandler::PlayerHandler(const model::Root& data, std::function<void()> updatePlayerData)
    : _data(data), _updatePlayerData(std::move(updatePlayerData)) {
    // Without services the calculations still work, but no updates arrive and nothing is
    // scheduled.
    if (!framework::Services::Initialized()) return;
    framework::ServiceLocator& services = *framework::Services::Core();
    services.EventsHub().Subscribe<model::Player>(this);
    services.AddService<PlayerHandler>(this);
}

PlayerHandler::~PlayerHandler() {
    StopRenewal();
    // Another instance may have been registered since, and its registration must stay.
    if (framework::FindService<PlayerHandler>() == this)
        framework::Services::Core()->RemoveService<PlayerHandler>();
}

std::int64_t PlayerHandler::GetCurrentTimestamp() const {
    return _data.GetServerTime();
}

std::int32_t PlayerHandler::GetEnergyRenewInterval() const {
    const auto& setup = _data.setup;
    const auto& player = _data.player;
    if (!setup) return 0;
    const bool hasPass =
        player && player->seasonPassData && player->seasonPassData->IsPremiumActive(GetCurrentTimestamp());
    return ValueOf(hasPass ? setup->energyRenewIntervalPassSeconds : setup->energyRenewIntervalSeconds);
}

std::int64_t PlayerHandler::NextEnergyTimestamp() const {
    const auto& player = _data.player;
    return (player ? ValueOf(player->energyLastRenewTimestamp) : 0) + GetEnergyRenewInterval();
}

std::int64_t PlayerHandler::MaxEnergyTimestamp() const {
    const auto& setup = _data.setup;
    const auto& player = _data.player;
    const std::int64_t limit = setup ? ValueOf(setup->energyLimit) : 0;
    const std::int64_t energy = player ? ValueOf(player->energy) : 0;
    const std::int64_t lastRenewal = player ? ValueOf(player->energyLastRenewTimestamp) : 0;
    // With a limit of 10, 7 energy, an interval of 300 and the last renewal at 1000, this gives
    // 1000 + 3 * 300 = 1900. With 12 energy the difference is negative and the result is 400.
    return lastRenewal + (limit - energy) * GetEnergyRenewInterval();
}

void PlayerHandler::OnEvent(const model::Player&) {
    // Must come before the early return too, or a request scheduled from older data would stay
    // pending.
    StopRenewal();
    const std::int64_t next = NextEnergyTimestamp();
    if (GetCurrentTimestamp() >= next) return;
    if (auto* const runner = framework::FindService<framework::ICoroutineRunner>())
        _renewal =
            runner->ScheduleWithTimestamp(_updatePlayerData, next, [this] { return GetCurrentTimestamp(); });
}

void PlayerHandler::StopRenewal() {
    if (auto* const runner = framework::FindService<framework::ICoroutineRunner>()) runner->Stop(_renewal);
}

}  // namespace game
