/*
 * Scrolls a target to the middle by measuring its offset in the viewport's space, turning that
 * into a fraction of the scrollable way and subtracting it from the current position.
 */
#include "framework/ui/Positioning.h"

#include <algorithm>

#include "engine/canvas/ScrollRect.h"

namespace framework::Positioning {

void ScrollToCenterTarget(engine::ScrollRect* scrollRect, const engine::Node* target, Axis axis) {
    if (!scrollRect || !target) return;
    scrollRect->SetNormalizedPosition(static_cast<int>(axis), GetAxisCenter(scrollRect, target, axis));
}

float GetAxisCenter(engine::ScrollRect* scrollRect, const engine::Node* target, Axis axis) {
    if (!scrollRect || !target) return 0;
    const int index = static_cast<int>(axis);
    const engine::Node& viewport = scrollRect->Viewport();
    // Negative if the target lies beyond the middle. With a way of 600 and a target 150 past the
    // middle, -150 / 600 = -0.25 moves a position of 0.5 to 0.75.
    const float distance = viewport.Rect().Center()[index] - target->BoundsIn(viewport).Center()[index];
    return std::clamp(
        scrollRect->NormalizedPosition(index) - NormalizeScrollDistance(scrollRect, axis, distance), 0.0f,
        1.0f);
}

float NormalizeScrollDistance(engine::ScrollRect* scrollRect, Axis axis, float distance) {
    if (!scrollRect || !scrollRect->Content()) return 0;
    const int index = static_cast<int>(axis);
    const engine::Node& viewport = scrollRect->Viewport();
    const float way = scrollRect->Content()->BoundsIn(viewport).size[index] - viewport.Rect().size[index];
    // Prevents a division by zero, and a reversed sign when the content is smaller than the
    // viewport.
    return way > 0 ? distance / way : 0;
}

}  // namespace framework::Positioning
