/*
 * Looks up a chest by its id in the static data, and returns null while there is no such data.
 */
#include "client/shop/FindChest.h"

#include "client/core/GameServices.h"
#include "game/model/Chests.h"
#include "game/model/Root.h"

namespace client {

std::shared_ptr<game::model::StaticChest> FindChest(std::int64_t id) {
    const auto* const chests = GameServices::Data(&game::model::Root::staticChests);
    return chests ? chests->GetChest(id) : nullptr;
}

}  // namespace client
