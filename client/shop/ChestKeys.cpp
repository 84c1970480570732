/*
 * Reads the number of chest keys from the skins inventory, using the static skins to look them up,
 * and gives 0 while there is no inventory.
 */
#include "client/shop/ChestKeys.h"

#include "client/core/GameServices.h"
#include "game/model/Root.h"
#include "game/model/Skins.h"

namespace client {

std::int64_t ChestKeys() {
    using game::model::Root;
    const auto* const owned = GameServices::Data(&Root::skinsInventory);
    return owned ? owned->GetAmount(GameServices::Data(&Root::staticSkins), game::model::SkinGroup::ChestKey)
                 : 0;
}

}  // namespace client
