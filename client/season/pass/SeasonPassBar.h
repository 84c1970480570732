#pragma once

#include <cstdint>

namespace engine {
class Node;
}

namespace client {

/// Fills a section of a vertical progress bar from the top, depending on how far `points` is on the way from
/// `from` to `to`. `share` is the part of `background` that a complete section covers.
void FillBar(const engine::Node& background, engine::Node& foreground, std::int32_t from, std::int32_t to,
             std::int32_t points, float share = 1);

}  // namespace client
