/*
 * Gathers a player's latest changes and the resulting values in one plain struct, together with
 * the update number they belong to.
 */
#include "client/hud/PlayerDataDiff.h"

#include "game/model/Player.h"

namespace client {

// Designated initializers must follow the order in which the struct declares its fields, so keep
// both in step.
PlayerDataDiff PlayerDataDiff::Create(const game::model::Player& player) {
    return {.updateNumber = player.UpdateNumber(),
            .energyDiff = player.EnergyDiff(),
            .energyFinal = ValueOf(player.energy),
            .xpDiff = player.XpDiff(),
            .xpFinal = ValueOf(player.xp),
            .xpForCurrentLevel = ValueOf(player.xpForCurrentLevel),
            .xpForNextLevel = ValueOf(player.xpForNextLevel),
            .gemsDiff = player.GemsDiff(),
            .gemsFinal = ValueOf(player.gems),
            .shieldsDiff = player.ShieldsDiff(),
            .shieldsFinal = ValueOf(player.shields),
            .level = ValueOf(player.level)};
}

}  // namespace client
