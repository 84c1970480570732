/*
 * Decides whether the badges of the hero's editor are shown. Both answers are worked out from the
 * player's inventory on each call, and both are false while the gameplay service is missing. The
 * panel's badge also needs the local data.
 */
#include "client/wardrobe/HeroEditBadges.h"

#include "client/core/GameServices.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/rules/PlayerInventory.h"

namespace client {

bool HeroEditPanelBadge::IsShown() const {
    const auto* const local = GameServices::LocalData();
    const auto* const game = GameServices::Gameplay();
    return local && game && game->PlayerInventory().HasNewSkinsSince(local->heroEditPanelSeenTs.Get());
}

void HeroItemsBadge::Describe(engine::Descriptor<HeroItemsBadge>& d) {
    d.Base<HeroBadge>();
    d.Fields<&HeroItemsBadge::_gender>();
}

bool HeroItemsBadge::IsShown() const {
    const auto* const game = GameServices::Gameplay();
    return game && game->PlayerInventory().IsSomethingNew(_gender);
}

}  // namespace client
