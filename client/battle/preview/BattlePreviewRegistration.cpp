/*
 * Makes the components of the battle preview, rewards and summary panels known to the engine's
 * type registry, with one `Add` call for each group.
 */
#include "client/core/Registration.h"

#include "client/battle/preview/BattlePreviewPanel.h"
#include "client/battle/preview/BattleRewardsPanel.h"
#include "client/battle/preview/BattleSummaryPanel.h"
#include "engine/data/TypeRegistry.h"

namespace client {

// `types` is only borrowed for the call; nothing here keeps a reference to it.
void RegisterBattlePreview(engine::TypeRegistry& types) {
    types.Add<BattlePreviewPanel, BattlePreviewIsFullScreenCondition, BattlePreviewShowBottomMenuCondition>();
    types.Add<BattlePreviewHeader, BattleHeroPreviews, BattleLineSlot, BattleLineHeroSlot,
              BattleChampionAndTankInfo>();
    types.Add<BattleRewardsPanel, BattleRewards, BattleReward>();
    types.Add<BattleSummaryPanel, BattleSummaryDetails, BattleSummaryChampionAndTankInfo>();
}

}  // namespace client
