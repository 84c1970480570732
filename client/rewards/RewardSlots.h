#pragma once

#include "client/rewards/ItemSlot.h"
#include "game/model/ItemConfigs.h"

/// Functions to show rewards where space is limited, such as in a tier of the season pass.
namespace client {

/// Adds up XP, gems, energy and attack points, then lists all skins. Other kinds, such as season points, are
/// left out.
game::model::ItemConfigs SumRewards(const game::model::ItemConfigs& rewards);

/// Shows the rewards in reverse order and hides unused slots.
void SetupRewards(const std::vector<engine::Ref<ItemSlot>>& slots, const game::model::ItemConfigs& rewards,
                  bool isTaken);

}  // namespace client
