#include "client/season/SeasonPanelBadge.h"

#include "client/core/GameServices.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/rules/PlayerSeasonPass.h"

namespace client {

bool SeasonPanelBadge::IsShown() const {
    auto* const game = GameServices::Gameplay();
    if (game && game->PlayerSeasonPass().ShouldShowBadge()) return true;
    auto* const localData = GameServices::LocalData();
    return localData && !localData->seenSeasonPlayerRankingRewards.Get();
}

}  // namespace client
