#pragma once

namespace engine {
class Node;
class ScrollRect;
}  // namespace engine

/// Brings an object to the middle of a scroll view. Without one of the two nothing moves.
namespace framework::Positioning {

/// Counted as the components of a point are.
enum class Axis { Horizontal = 0, Vertical = 1 };

void ScrollToCenterTarget(engine::ScrollRect* scrollRect, const engine::Node* target, Axis axis);

/// The normalized position at which the target is in the middle, as far as the content reaches.
float GetAxisCenter(engine::ScrollRect* scrollRect, const engine::Node* target, Axis axis);

/// A distance as a share of the whole way that the content can go; 0 where it can't.
float NormalizeScrollDistance(engine::ScrollRect* scrollRect, Axis axis, float distance);

}  // namespace framework::Positioning
