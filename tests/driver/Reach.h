#pragma once

#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

class Node;

/// Where an object's middle is, in screen pixels from the lower-left corner.
Vec2 MiddleOnScreen(const Node& node);

/// What the screen and all that cuts the node leave of a part of it, in screen pixels.
Rect VisiblePart(const Node& node, const Rect& world);

/// Whether it is on the screen, not cut off and not faded out.
bool IsVisible(const Node& node);

enum class TouchKind { Tap, Press };

/// What keeps a finger at this point from the object or the button that it is on, as an end for a sentence.
/// Empty when nothing does.
std::string FindObstacle(const Node& target, Vec2 point, TouchKind touch);

/// All that would react to a finger in its middle now.
std::vector<Node*> FindTouchable();

}  // namespace engine
