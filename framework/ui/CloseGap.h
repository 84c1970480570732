#pragma once

namespace engine {
class Node;
}

namespace framework {

/// For a list's row that goes, or shows the next element because its own has gone. Those below it move up,
/// where the eye can follow them, instead of leaping.
void CloseGap(engine::Node& row);

/// For a row that shows what has come in further up: that takes the room which is still closing.
void FillGap(const engine::Node& row);

}  // namespace framework
