#pragma once

#include <vector>

#include "engine/core/Math.h"

namespace engine {

class Node;

/// Returns the frontmost object that stops a tap at this point, or null. Points are in screen pixels from the
/// lower-left corner.
Node* HitTest(Vec2 screenPoint);
/// Returns all objects at this point that stop taps, the frontmost first.
std::vector<Node*> HitTestAll(Vec2 screenPoint);

}  // namespace engine
