/*
 * Reports whether offers or chests hold something new, passing the player's keys to the check of
 * the chests. Without gameplay the badge stays hidden.
 */
#include "client/shop/ShopBadge.h"

#include "client/core/GameServices.h"
#include "client/shop/ChestKeys.h"
#include "game/actions/Gameplay.h"
#include "game/rules/PlayerChests.h"
#include "game/rules/PlayerOffers.h"

namespace client {

bool ShopBadge::IsShown() const {
    auto* const game = GameServices::Gameplay();
    return game &&
           (game->PlayerOffers().IsSomethingNew() || game->PlayerChests().IsSomethingNew(ChestKeys()));
}

}  // namespace client
