#pragma once

#include <cstdint>

namespace game::model {

/// The scores of two teams. If the player's guild takes part, its team comes first.
struct TeamScores {
    std::int64_t team1 = 0;
    std::int64_t team2 = 0;

    /// The first team's fraction of all points, from 0 to 1; 0.5 if there are none.
    float OwnShare() const {
        const auto sum = static_cast<float>(team1 + team2);
        return sum > 0 ? static_cast<float>(team1) / sum : 0.5f;
    }

    bool operator==(const TeamScores&) const = default;
};

}  // namespace game::model
