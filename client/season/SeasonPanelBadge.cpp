/*
 * Lights the badge for news in the pass or in the player ranking. If the gameplay object isn't
 * there, the ranking alone decides.
 */
#include "client/season/SeasonPanelBadge.h"

#include "client/core/GameServices.h"
#include "client/core/SeasonLookup.h"
#include "game/actions/Gameplay.h"
#include "game/rules/PlayerSeasonPass.h"

namespace client {

bool SeasonPanelBadge::IsShown() const {
    auto* const game = GameServices::Gameplay();
    return (game && game->PlayerSeasonPass().ShouldShowBadge()) || HasNewPlayerRanking();
}

}  // namespace client
