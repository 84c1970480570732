#pragma once

#include <cstdint>

namespace game::model {
class Player;
}

namespace client {

/// The player's values after an update from the server, and by how much the latest update of each value
/// changed it. Values that the server hasn't sent are 0.
struct PlayerDataDiff {
    static PlayerDataDiff Create(const game::model::Player& player);

    std::int32_t updateNumber = 0;
    std::int64_t energyDiff = 0;
    std::int64_t energyFinal = 0;
    std::int64_t xpDiff = 0;
    std::int64_t xpFinal = 0;
    /// The total XP at which the current level began, and at which the next one begins.
    std::int64_t xpForCurrentLevel = 0;
    std::int64_t xpForNextLevel = 0;
    std::int64_t gemsDiff = 0;
    std::int64_t gemsFinal = 0;
    std::int32_t shieldsDiff = 0;
    std::int32_t shieldsFinal = 0;
    std::int32_t level = 0;
};

}  // namespace client
