#include "client/profiles/HeroPanelBadge.h"

#include "client/core/GameServices.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Events.h"
#include "game/model/Gifts.h"
#include "game/model/Root.h"
#include "game/rules/PlayerInventory.h"

namespace client {
namespace {

bool HasTrophy() {
    using Group = game::model::Gift::Group;
    const auto* const gifts = GameServices::Data(&game::model::Root::gifts);
    return gifts && (gifts->GetFirstHiddenGift(Group::PTrophy) || gifts->GetFirstHiddenGift(Group::GTrophy));
}

/// Whether there are new items for the hero, and the latest arrived after the player last opened the profile.
bool HasNewSkin() {
    const auto* const localData = GameServices::LocalData();
    const auto* const game = GameServices::Gameplay();
    return localData && game && game->PlayerInventory().HasNewSkinsSince(localData->heroPanelSeenTs.Get());
}

}  // namespace

bool HeroPanelBadge::IsShown() const {
    return HasTrophy() || HasNewSkin();
}

}  // namespace client
