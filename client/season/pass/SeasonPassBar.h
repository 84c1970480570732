#pragma once

#include <cstdint>

namespace engine {
class Node;
}

namespace client {

/// A piece of a bar that runs from the top down: as much of it is filled as the points have come on the way.
void FillBar(const engine::Node& background, engine::Node& foreground, std::int32_t from, std::int32_t to,
             std::int32_t points, float share = 1);

}  // namespace client
