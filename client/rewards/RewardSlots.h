#pragma once

#include "client/rewards/ItemSlot.h"
#include "game/model/ItemConfigs.h"

/// Rewards where there are only so many places for them, such as in a tier of the season pass.
namespace client {

/// Each kind of amount once, then all skins. Other kinds are left out.
game::model::ItemConfigs SumRewards(const game::model::ItemConfigs& rewards);

/// The last reward comes first. Slots without one hide.
void SetupRewards(const std::vector<engine::Ref<ItemSlot>>& slots, const game::model::ItemConfigs& rewards,
                  bool isTaken);

}  // namespace client
