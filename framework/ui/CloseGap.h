#pragma once

#include "engine/core/Node.h"

namespace framework {

constexpr const char* GAP_NODE = "Gap";

/// Takes up room at a place in a row or column. It changes its size softly, and then goes.
void AddGap(engine::Node& list, int place, engine::Vec2 from, engine::Vec2 to);

/// For a list's row that goes, or shows the next element because its own has gone. Those below it move up,
/// where the eye can follow them, instead of leaping.
void CloseGap(engine::Node& row);

/// For a row that shows what has come in further up: that takes the room which is still closing.
void FillGap(const engine::Node& row);

}  // namespace framework
