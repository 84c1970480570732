/*
 * Finds the static data of skins. The lookup by item first turns the item into an id and then
 * shares the lookup by id.
 */
#include "client/rewards/FindSkin.h"

#include "client/core/GameServices.h"
#include "game/model/ItemConfigs.h"
#include "game/model/Root.h"
#include "game/model/Skins.h"

namespace client {

std::uint64_t SkinIdOf(const game::model::ItemConfig* item) {
    // A null item also gives 0, because a `dynamic_cast` of null is null.
    const auto* const skin = dynamic_cast<const game::model::SkinItemConfig*>(item);
    return skin ? skin->id : 0;
}

std::shared_ptr<const game::model::StaticSkin> FindSkin(std::uint64_t id) {
    const auto* const skins = GameServices::Data(&game::model::Root::staticSkins);
    return skins ? skins->Get(id) : nullptr;
}

std::shared_ptr<const game::model::StaticSkin> FindSkin(const game::model::ItemConfig* item) {
    return FindSkin(SkinIdOf(item));
}

}  // namespace client
