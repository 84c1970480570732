#pragma once

namespace engine {
class Node;
class ScrollRect;
}  // namespace engine

/// Functions for scrolling a node to the middle of a scroll view. If the node or the view is null,
/// `ScrollToCenterTarget` does nothing and the other functions return 0.
namespace framework::Positioning {

/// The values are the indices of a vector's components.
enum class Axis { Horizontal = 0, Vertical = 1 };

void ScrollToCenterTarget(engine::ScrollRect* scrollRect, const engine::Node* target, Axis axis);

/// Returns the normalised position at which the target is in the middle, or as close to it as the content
/// allows.
float GetAxisCenter(engine::ScrollRect* scrollRect, const engine::Node* target, Axis axis);

/// Converts a distance to a fraction of the total distance that the content can scroll; 0 if it can't scroll.
float NormalizeScrollDistance(engine::ScrollRect* scrollRect, Axis axis, float distance);

}  // namespace framework::Positioning
