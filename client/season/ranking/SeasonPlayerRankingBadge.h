#pragma once

#include "client/core/Badge.h"
#include "game/model/Events.h"

namespace client {

/// A badge on the button for the player ranking. Shown until the player has opened the ranking once in this
/// season.
class SeasonPlayerRankingBadge final : public Badge<game::model::SeenPlayerRankingRewardsEventData> {
public:
    static void Describe(engine::Descriptor<SeasonPlayerRankingBadge>& d) { d.Base<Badge>(); }

private:
    bool IsShown() const override;
};

}  // namespace client
