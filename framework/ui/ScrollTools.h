#pragma once

#include "engine/core/Node.h"
#include "engine/motion/tween/Tween.h"
#include "framework/ui/Positioning.h"

/// How far a scroll view has to go to show something in its middle, as normalized positions. Where it can't
/// scroll the answer is 0.
namespace framework::ScrollTools {

inline float GetHorizontalCenter(engine::ScrollRect* scrollView, const engine::Node* target) {
    return Positioning::GetAxisCenter(scrollView, target, Positioning::Axis::Horizontal);
}
inline float GetVerticalCenter(engine::ScrollRect* scrollView, const engine::Node* target) {
    return Positioning::GetAxisCenter(scrollView, target, Positioning::Axis::Vertical);
}

/// Around the source, in the target's space. Empty when one of them is missing.
inline engine::Rect TransformBoundsTo(const engine::Node* source, const engine::Node* target) {
    return source && target ? source->BoundsIn(*target) : engine::Rect();
}

/// Axis 0 is horizontal.
inline float NormalizeScrollDistance(engine::ScrollRect* scrollView, int axis, float distance) {
    return Positioning::NormalizeScrollDistance(scrollView, static_cast<Positioning::Axis>(axis), distance);
}

/// Moves the list up or down to this normalized position, except while a finger drags it.
engine::Tween GlideTo(engine::ScrollRect& list, float position, float seconds);

}  // namespace framework::ScrollTools
