#pragma once

#include <vector>

#include "engine/core/Math.h"

namespace engine {

class Node;

/// The topmost object that stops a tap at this point, or null. Points are screen pixels from the lower-left
/// corner.
Node* HitTest(Vec2 screenPoint);
/// All that a tap at this point would meet, the topmost first.
std::vector<Node*> HitTestAll(Vec2 screenPoint);

}  // namespace engine
