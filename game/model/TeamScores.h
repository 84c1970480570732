#pragma once

#include <cstdint>

namespace game::model {

/// The player's side comes first, where the player takes part.
struct TeamScores {
    std::int64_t team1 = 0;
    std::int64_t team2 = 0;

    /// How much of all points the player's side has; a half where nobody has any.
    float OwnShare() const {
        const auto sum = static_cast<float>(team1 + team2);
        return sum > 0 ? static_cast<float>(team1) / sum : 0.5f;
    }

    bool operator==(const TeamScores&) const = default;
};

}  // namespace game::model
