/*
 * Routes each drag either to this view's own scrolling or to its parents, and watches for a pull
 * at the top. The choice is made once in OnBeginDrag and kept in _routeToParent until OnEndDrag,
 * so one pointer's whole drag has one receiver. Update compares the content's top with the view's
 * top and raises the pull events on a change.
 */
#include "framework/ui/ScrollRectEx.h"

#include <cmath>

#include "engine/canvas/EventSystem.h"
#include "engine/core/Engine.h"

namespace framework {

void ScrollRectEx::Describe(engine::Descriptor<ScrollRectEx>& d) {
    d.Base<engine::ScrollRect>();
    d.Fields<&ScrollRectEx::_parentScroll, &ScrollRectEx::_parentSnap, &ScrollRectEx::_parentWithNormalScroll,
             &ScrollRectEx::_startsOver, &ScrollRectEx::_disablePullUpdate,
             &ScrollRectEx::_pullToUpdateOffset>();
}

void ScrollRectEx::SetNormalizedPositionFast(engine::Vec2 value) {
    SetNormalizedPositionOptimized(value.x, 0);
    SetNormalizedPositionOptimized(value.y, 1);
}

void ScrollRectEx::SetNormalizedPositionOptimized(float value, int axis) {
    if (!IsActiveAndEnabled() || !Content()) return;
    UpdateBounds();
    const float hidden = ContentBounds().size[axis] - ViewBounds().size[axis];
    // The distance the content must move on this axis. With a view from 0 to 300, content of 1000
    // and value 0.5, the content's minimum belongs at -350; if it is at -200, the way is -150.
    const float way = ViewBounds().Min()[axis] - value * hidden - ContentBounds().Min()[axis];
    if (std::abs(way) <= 0.01f) return;
    engine::Vec2 position = Content()->AnchoredPosition();
    position[axis] += way;
    SetContentAnchoredPosition(position);
}

bool ScrollRectEx::IsAnyTouch() {
    const auto* const events = engine::Engine::Current().Find<engine::EventSystem>();
    return events &&
           (events->IsHeld(engine::PointerButton::Left) || events->IsHeld(engine::PointerButton::Right));
}

void ScrollRectEx::OnBeginDrag(engine::PointerEvent& event) {
    const float x = std::abs(event.delta.x);
    const float y = std::abs(event.delta.y);
    // Compares the first movement on both axes. An exact diagonal stays with this view.
    const bool isForParents = (!Horizontal() && x > y) || (!Vertical() && x < y);
    // A drag for the parents neither replaces a running drag nor is replaced by another one: the parents need
    // the same pointer from its beginning to its end.
    if (_pointer && (_routeToParent || isForParents)) return;
    _pointer = event.pointer;
    _isBeingDragged = true;
    _routeToParent = isForParents;
    if (!_routeToParent) return ScrollRect::OnBeginDrag(event);
    DoForParents<engine::IBeginDrag>([&](auto& parent) { parent.OnBeginDrag(event); });
}

void ScrollRectEx::OnDrag(engine::PointerEvent& event) {
    // If the dragging pointer has been lifted while this one is still down, this one continues the drag, as
    // in the base class.
    if (!_pointer) OnBeginDrag(event);
    if (_pointer != event.pointer) return;
    if (!_routeToParent) return ScrollRect::OnDrag(event);
    DoForParents<engine::IDrag>([&](auto& parent) { parent.OnDrag(event); });
}

void ScrollRectEx::OnEndDrag(engine::PointerEvent& event) {
    if (_pointer != event.pointer) return;
    _pointer.reset();
    _isBeingDragged = false;
    // Resets the route before anyone is notified, so the next drag decides afresh.
    if (!std::exchange(_routeToParent, false)) return ScrollRect::OnEndDrag(event);
    DoForParents<engine::IEndDrag>([&](auto& parent) { parent.OnEndDrag(event); });
}

bool ScrollRectEx::WantsDrag(const engine::PointerEvent& event) const {
    // Parents need the drag even when this view would not take it for itself.
    return HasParents() || ScrollRect::WantsDrag(event);
}

void ScrollRectEx::OnEnable() {
    // A pull interrupted by deactivation must not raise an end event later.
    _pullInProgress = false;
    if (_startsOver && Content()) Content()->SetAnchoredPosition({});
    ScrollRect::OnEnable();
}

void ScrollRectEx::OnDisable() {
    // End a running drag now. Otherwise the parents would wait forever for its end.
    if (_pointer) {
        engine::PointerEvent end{.pointer = *_pointer};
        OnEndDrag(end);
    }
    ScrollRect::OnDisable();
}

void ScrollRectEx::Update() {
    if (Content() && !_disablePullUpdate) WatchPull();
}

void ScrollRectEx::WatchPull() {
    UpdateBounds();
    // Positive when the content's top hangs below the view's top. With an offset of 100, a gap of
    // 120 counts as pulled.
    const float pull = ViewBounds().Max().y - ContentBounds().Max().y;
    const bool isPulled = pull >= static_cast<float>(_pullToUpdateOffset);
    if (isPulled == _pullInProgress) return;
    _pullInProgress = isPulled;
    if (isPulled) {
        _onPullStart.Raise();
    } else if (!IsAnyTouch()) {
        _onPullEnd.Raise();
    }
}

}  // namespace framework
