#pragma once

#include <cstdint>

namespace engine {
class Node;
}

namespace game::model {
class PlayerSeasonPassData;
}

/// How far the player has come with the season pass.
namespace client {

/// Null while nothing is known of it.
const game::model::PlayerSeasonPassData* MySeasonPass();
/// 0 while they aren't known.
std::int32_t MySeasonPoints();
bool HasPremiumPass();

/// A piece of a bar that runs from the top down: as much of it is filled as the points have come on the way.
void FillBar(const engine::Node& background, engine::Node& foreground, std::int32_t from, std::int32_t to,
             std::int32_t points, float share = 1);

}  // namespace client
