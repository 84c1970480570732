#pragma once

#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

class Node;

/// Returns the position of the object's middle, in screen pixels from the lower-left corner.
Vec2 MiddleOnScreen(const Node& node);

/// Returns the part of `world`, a rectangle in scene units, that is on the screen and not clipped by the
/// node's ancestors. The result is in screen pixels.
Rect VisiblePart(const Node& node, const Rect& world);

/// Whether at least part of the node is on the screen, not clipped and not faded out. It may still be covered
/// by another node.
bool IsVisible(const Node& node);

enum class TouchKind { Tap, Press };

/// Returns why a touch at this point wouldn't reach the target, as the end of a sentence such as "is covered
/// by Canvas.Shop". Empty if it would. An object that doesn't react to the touch itself counts as part of its
/// nearest ancestor that does. Objects that can only be dragged react to a `Press`, but not to a `Tap`.
std::string FindObstacle(const Node& target, Vec2 point, TouchKind touch);

/// Returns all objects that handle taps or presses and can be reached now by touching their middle.
std::vector<Node*> FindTouchable();

}  // namespace engine
