#pragma once

#include "client/core/Badge.h"
#include "game/model/Events.h"
#include "game/model/League.h"
#include "game/model/Player.h"

namespace client {

/// A badge on buttons that lead to the season and its pass. Shown for new rewards in the pass (see
/// `PlayerSeasonPass::ShouldShowBadge`) and for a new player ranking (see `HasNewPlayerRanking`).
class SeasonPanelBadge final
    : public Badge<game::model::Player, game::model::PlayersSeasonRanking, game::model::SeasonRankingPosition,
                   game::model::SeasonPassPanelSeenEventData, game::model::SeasonPointsChangedEventData,
                   game::model::SeenPlayerRankingRewardsEventData> {
public:
    static void Describe(engine::Descriptor<SeasonPanelBadge>& d) { d.Base<Badge>(); }

private:
    bool IsShown() const override;
};

}  // namespace client
