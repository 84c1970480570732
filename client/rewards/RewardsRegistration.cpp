/*
 * Makes the components of the rewards screens known to the engine's type registry in a single
 * call: first the panels and their larger parts, then the slots and the views for single kinds of
 * items, and finally the item extensions.
 */
#include "client/core/Registration.h"

#include "client/rewards/AmountItems.h"
#include "client/rewards/GiftRewardSlot.h"
#include "client/rewards/ItemExtensions.h"
#include "client/rewards/ItemSlot.h"
#include "client/rewards/LevelUpPanel.h"
#include "client/rewards/RewardsPopup.h"
#include "client/rewards/SkinSlot.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterRewards(engine::TypeRegistry& types) {
    types.Add<GiftRewardSlot, LevelUpPanel, RewardsGrid, RewardsPopup>();
    types.Add<ItemSlot, GemItem, EnergyItem, XpItem, SeasonPointsItem, AttackPointsItem, SkinSlot>();
    types.Add<ItemAnimatorExtension, ItemIsDuplicateExtension, ItemIsTakenExtension, ItemQualityExtension,
              ItemIsLegendaryExtension, ItemIsOwnedExtension>();
}

}  // namespace client
