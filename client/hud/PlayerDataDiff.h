#pragma once

#include <cstdint>

namespace game::model {
class Player;
}

namespace client {

/// What one of the server's updates changed in the player's values. What it doesn't tell is 0.
struct PlayerDataDiff {
    static PlayerDataDiff Create(const game::model::Player& player);

    std::int32_t updateNumber = 0;
    std::int64_t energyDiff = 0;
    std::int64_t energyFinal = 0;
    std::int64_t xpDiff = 0;
    std::int64_t xpFinal = 0;
    /// Where the present level began, and where the next one does.
    std::int64_t xpForCurrentLevel = 0;
    std::int64_t xpForNextLevel = 0;
    std::int64_t gemsDiff = 0;
    std::int64_t gemsFinal = 0;
    std::int32_t shieldsDiff = 0;
    std::int32_t shieldsFinal = 0;
    std::int32_t level = 0;
};

}  // namespace client
