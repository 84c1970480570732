/*
 * Adds the component types of the season's rankings, from rows and icons to the tab and its badge,
 * to the type registry.
 */
#include "client/core/Registration.h"

#include "client/season/ranking/SeasonPlayerRankingBadge.h"
#include "client/season/ranking/SeasonPlayersRankingTab.h"
#include "client/season/ranking/SeasonRankingSlot.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterSeasonRanking(engine::TypeRegistry& types) {
    types.Add<DivisionChangeIcon, PlayerSeasonRankingSlot, SeasonPlayerRankingBadge, SeasonPlayersRankingTab,
              SeasonRankingSlot>();
}

}  // namespace client
