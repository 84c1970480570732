/*
 * Counts the energy as claimed only if the player's data holds a value of zero or less; missing
 * data gives false.
 */
#include "client/home/SkirmishEnergy.h"

#include "client/core/GameServices.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

bool SkirmishEnergy::IsClaimed() {
    const auto* const player = GameServices::Data(&game::model::Root::player);
    return player && player->energySkirmishCanBeClaimed && ValueOf(player->energySkirmishCanBeClaimed) <= 0;
}

}  // namespace client
