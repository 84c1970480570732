#pragma once

#include <cstdint>

namespace game::model {

/// The player's side comes first, where the player takes part.
struct TeamScores {
    std::int64_t team1 = 0;
    std::int64_t team2 = 0;

    bool operator==(const TeamScores&) const = default;
};

}  // namespace game::model
