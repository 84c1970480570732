#pragma once

#include "client/core/Badge.h"
#include "client/core/SeasonLookup.h"
#include "game/model/Events.h"
#include "game/model/League.h"

namespace client {

/// A badge on the button for the player ranking. See `HasNewPlayerRanking`.
class SeasonPlayerRankingBadge final
    : public Badge<game::model::PlayersSeasonRanking, game::model::SeasonRankingPosition,
                   game::model::SeasonPassPanelSeenEventData,
                   game::model::SeenPlayerRankingRewardsEventData> {
public:
    static void Describe(engine::Descriptor<SeasonPlayerRankingBadge>& d) { d.Base<Badge>(); }

private:
    bool IsShown() const override { return HasNewPlayerRanking(); }
};

}  // namespace client
