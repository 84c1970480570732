#pragma once

#include "engine/core/Node.h"
#include "engine/motion/tween/Tween.h"
#include "framework/ui/Positioning.h"

/// Functions for showing a node in the middle of a scroll view. The positions that they return are
/// normalised, and 0 if the view can't scroll.
namespace framework::ScrollTools {

inline float GetHorizontalCenter(engine::ScrollRect* scrollView, const engine::Node* target) {
    return Positioning::GetAxisCenter(scrollView, target, Positioning::Axis::Horizontal);
}
inline float GetVerticalCenter(engine::ScrollRect* scrollView, const engine::Node* target) {
    return Positioning::GetAxisCenter(scrollView, target, Positioning::Axis::Vertical);
}

/// Returns the bounds of `source` in the coordinates of `target`. Empty if either is null.
inline engine::Rect TransformBoundsTo(const engine::Node* source, const engine::Node* target) {
    return source && target ? source->BoundsIn(*target) : engine::Rect();
}

/// Axis 0 is horizontal.
inline float NormalizeScrollDistance(engine::ScrollRect* scrollView, int axis, float distance) {
    return Positioning::NormalizeScrollDistance(scrollView, static_cast<Positioning::Axis>(axis), distance);
}

/// Scrolls a vertical list to a normalised position with an animation, except while a finger drags it.
engine::Tween GlideTo(engine::ScrollRect& list, float position, float seconds);

}  // namespace framework::ScrollTools
