/*
 * The badge shows until the local data records the ranking as seen; without local data it stays
 * hidden.
 */
#include "client/season/ranking/SeasonPlayerRankingBadge.h"

#include "client/core/GameServices.h"
#include "game/localdata/LocalDataManager.h"

namespace client {

bool SeasonPlayerRankingBadge::IsShown() const {
    const auto* const localData = GameServices::LocalData();
    return localData && !localData->seenSeasonPlayerRankingRewards.Get();
}

}  // namespace client
