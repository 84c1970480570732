#pragma once

#include "client/core/Badge.h"
#include "game/model/Events.h"
#include "game/model/Player.h"

namespace client {

/// Marks the way to the season while its pass has something new to claim, or the player hasn't seen yet what
/// the ranking is worth.
class SeasonPanelBadge final : public Badge<game::model::Player, game::model::SeasonPassPanelSeenEventData,
                                            game::model::SeasonPointsChangedEventData,
                                            game::model::SeenPlayerRankingRewardsEventData> {
public:
    static void Describe(engine::Descriptor<SeasonPanelBadge>& d) { d.Base<Badge>(); }

private:
    bool IsShown() const override;
};

}  // namespace client
