#include "client/services/EnergyFullNotification.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "game/model/Player.h"
#include "game/rules/PlayerHandler.h"

namespace client {
namespace {

/// If the energy is full sooner than this, no notification is needed.
constexpr std::int64_t SHORTEST_WAIT_SECONDS = 2;

}  // namespace

EnergyFullNotification::EnergyFullNotification(framework::INotificationScheduler& scheduler)
    : LocalNotification(scheduler) {
    Listen(this);
}

void EnergyFullNotification::Refresh() {
    const auto* const handler = GameServices::GetService<game::PlayerHandler>();
    const std::int64_t wait =
        handler ? handler->MaxEnergyTimestamp() - GameServices::GetCurrentTimestamp() : 0;
    if (wait < SHORTEST_WAIT_SECONDS) return Cancel();
    Schedule(wait);
}

void EnergyFullNotification::OnEvent(const framework::LocalizationChangedEvent&) {
    // The first texts arrive before the player is known. A refresh would then cancel the notification that
    // the game's previous run has scheduled.
    if (MyId() != 0) Refresh();
}

}  // namespace client
