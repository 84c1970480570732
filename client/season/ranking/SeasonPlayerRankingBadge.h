#pragma once

#include "client/core/Badge.h"
#include "game/model/Events.h"

namespace client {

/// Marks the way to the players' ranking until the player has looked at it once.
class SeasonPlayerRankingBadge final : public Badge<game::model::SeenPlayerRankingRewardsEventData> {
public:
    static void Describe(engine::Descriptor<SeasonPlayerRankingBadge>& d) { d.Base<Badge>(); }

private:
    bool IsShown() const override;
};

}  // namespace client
