#pragma once

#include "engine/core/Node.h"

namespace framework {

constexpr const char* GAP_NODE = "Gap";

/// Inserts an empty space into a row or column, at index `place`. Its size changes smoothly from `from` to
/// `to`, then it is removed.
void AddGap(engine::Node& list, int place, engine::Vec2 from, engine::Vec2 to);

/// Call this for a list row that is about to be hidden, or that shows the next element because its own was
/// removed. The rows below slide up instead of jumping, so that the player can follow them.
void CloseGap(engine::Node& row);

/// Call this for a row that shows another element because a new one was added further up. Removes a gap that
/// is still closing: the new element takes up its space.
void FillGap(const engine::Node& row);

}  // namespace framework
