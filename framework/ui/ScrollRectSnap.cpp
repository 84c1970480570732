/*
 * Makes a scroll view settle on pages. SetScreens turns the children, or a virtual count, into
 * normalised positions in _points. Snap only stores a request; LateUpdate runs it, which picks
 * _target and begins the snap. The view then either jumps there or, while _lerp is set, is moved
 * by Animate until EndSnap restores the inertia and raises the end events. A drag stops the
 * animation, and its end requests a snap to the nearest or the neighbouring page.
 */
#include "framework/ui/ScrollRectSnap.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Engine.h"

namespace framework {
namespace {

/// The maximum duration of a swipe. After a slower drag, the nearest page is shown.
constexpr float SWIPE_SECONDS = 0.3f;

bool IsNeglected(const engine::Node* child) {
    return child->Name().starts_with("__");
}

}  // namespace

void ScrollRectSnap::Describe(engine::Descriptor<ScrollRectSnap>& d) {
    d.Fields<&ScrollRectSnap::_threshold, &ScrollRectSnap::_useSwipe, &ScrollRectSnap::_useDrag,
             &ScrollRectSnap::_snapHorizontally, &ScrollRectSnap::_snapVertically,
             &ScrollRectSnap::_neglectSomeChildren, &ScrollRectSnap::_tryMoveSnapToViewportCenter,
             &ScrollRectSnap::_snapTime, &ScrollRectSnap::_scroll>();
    d.Methods<&ScrollRectSnap::NextTarget, &ScrollRectSnap::PreviousTarget,
              &ScrollRectSnap::OnScrollValueChanged>();
}

void ScrollRectSnap::SetCurrentTarget(int target) {
    // The new index is stored before the event, and setting the same index again raises nothing.
    if (std::exchange(_currentTarget, target) != target) _targetIndexChangedEvent.Raise(target);
}

void ScrollRectSnap::SetScreens() {
    engine::ScrollRect* const scroll = GetScroll();
    if (!scroll || !scroll->Content()) return;
    const std::vector<engine::Node*>& children = GetActiveChildren();
    const auto count = static_cast<int>(children.size());
    int screens = HasVirtualChildren() ? _virtualChildrenCount : count;
    // This count replaces a virtual one. Real points are taken from the first _screens children,
    // so neglected children have to come after the pages.
    if (_neglectSomeChildren)
        screens = count - static_cast<int>(std::ranges::count_if(children, IsNeglected));
    // Without pages, the previous _screens and _points stay in place.
    if (screens < 1) return;
    _screens = screens;

    const int axis = _snapHorizontally ? 0 : 1;
    const float contentSize = scroll->Content()->Size()[axis];
    // Half a viewport as a fraction of the content: a view of 300 in content of 1500 gives 0.1.
    // PullToEnd uses it as the distance from either end.
    const float minimalStep = contentSize > 0 ? scroll->Viewport().Size()[axis] / 2 / contentSize : 0;
    if (HasVirtualChildren()) {
        SetVirtualPoints(minimalStep);
    } else {
        SetRealPoints(children, minimalStep);
    }
}

void ScrollRectSnap::OverrideChildrenCount(int count) {
    _virtualChildrenCount = count;
    SetScreens();
}

void ScrollRectSnap::Snap(int index, bool instant) {
    // Waits for the next LateUpdate. A later call before then replaces this request, so only the
    // last one counts.
    _callAfterRectTransformUpdate = {index, instant};
}

void ScrollRectSnap::Snap(engine::Node* obj, bool instant) {
    if (!obj) return;
    _centeredObject = obj;
    if (!GetScroll()) return;
    const std::vector<engine::Node*>& children = GetActiveChildren();
    const auto child = std::ranges::find(children, obj);
    // An object that is not an active child is still remembered as centred, but no snap is
    // requested.
    if (child != children.end()) Snap(static_cast<int>(child - children.begin()), instant);
}

void ScrollRectSnap::NextTarget() {
    // On the last page this requests the same page again, which brings a partly dragged view back
    // into place.
    Snap(std::min(_currentTarget + 1, static_cast<int>(_points.size()) - 1), false);
}

void ScrollRectSnap::PreviousTarget() {
    Snap(std::max(_currentTarget - 1, 0), false);
}

// Finds the two closest points in one pass: a new best pushes the old best into second place. For
// points 0, 0.5 and 1 at position 0.4, the result is 1 and 0. An index stays -1 if there are too
// few points.
void ScrollRectSnap::GetNearestScreens(int& first, int& second) const {
    first = second = -1;
    if (!_scroll) return;
    const float position = _scroll->NormalizedPosition(_scroll->Horizontal() ? 0 : 1);
    float best = INFINITY;
    float next = INFINITY;
    for (int i = 0; i < static_cast<int>(_points.size()); ++i) {
        const float distance = std::abs(_points[static_cast<std::size_t>(i)] - position);
        if (distance < best) {
            second = std::exchange(first, i);
            next = std::exchange(best, distance);
        } else if (distance < next) {
            second = i;
            next = distance;
        }
    }
}

int ScrollRectSnap::FindNearest(float f, std::span<const float> array) {
    const auto distance = [f](float value) { return std::abs(value - f); };
    // On a tie the lower index wins.
    return array.empty() ? 0
                         : static_cast<int>(std::ranges::min_element(array, {}, distance) - array.begin());
}

void ScrollRectSnap::OnBeginDrag(engine::PointerEvent& event) {
    engine::ScrollRect* const scroll = GetScroll();
    if (!_useDrag) event.isUsed = false;
    // A second pointer is ignored until the first one ends its drag.
    if (!_useDrag || _pointer || !scroll || !scroll->Content()) return;
    _pointer = event.pointer;
    _onDragStartEvent.Raise();
    if (_currentTarget < 0) SetCurrentTarget(FindNearest(scroll->NormalizedPosition(0), _points));
    // The start position and the timer, which LateUpdate advances, let OnEndDrag tell a swipe from
    // a slow drag.
    _startPosX = scroll->Content()->LocalPosition().x;
    _swipeTimer = 0;
    if (static_cast<int>(GetActiveChildren().size()) != _screens) SetScreens();
}

void ScrollRectSnap::OnDrag(engine::PointerEvent& event) {
    engine::ScrollRect* const scroll = GetScroll();
    if (!_useDrag) event.isUsed = false;
    if (!_useDrag || _pointer != event.pointer || !scroll) return;
    // Stops a running snap, which would otherwise pull against the finger, and gives back the
    // inertia that BeginSnap switched off.
    _lerp = false;
    scroll->SetInertia(*_cachedInertia);
}

void ScrollRectSnap::OnEndDrag(engine::PointerEvent& event) {
    engine::ScrollRect* const scroll = GetScroll();
    if (!_useDrag) event.isUsed = false;
    if (_pointer != event.pointer) return;
    // Released even if dragging has been switched off meanwhile; otherwise no later drag could
    // begin.
    _pointer.reset();
    if (!_useDrag || !scroll || !scroll->Content()) return;
    SetScreens();
    // Positive when the content has moved left, which leads to the next page. Moving from x 0 to
    // -80 within 0.2 seconds at a threshold of 50 is a swipe forward.
    const float way = _startPosX - scroll->Content()->LocalPosition().x;
    const bool isSwipe =
        _useSwipe && std::abs(way) > static_cast<float>(_swipeThreshold) && _swipeTimer < SWIPE_SECONDS;
    if (!isSwipe) return SnapToNearest(*scroll);
    if (way > 0) {
        NextTarget();
    } else {
        PreviousTarget();
    }
}

void ScrollRectSnap::OnScrollValueChanged(engine::Vec2 position) {
    engine::ScrollRect* const scroll = GetScroll();
    // Changes during an animation are ignored, because picking the nearest page would overwrite
    // the target that Animate is heading for.
    if (_lerp || !scroll) return;
    if (scroll->Horizontal() && _snapHorizontally) UpdateCurrentTarget(FindNearest(position.x, _points));
    if (scroll->Vertical() && _snapVertically) UpdateCurrentTarget(FindNearest(position.y, _points));
}

void ScrollRectSnap::OnDisable() {
    // The end of a running drag won't be reported any more. Request the snap now, so that the view doesn't
    // stay between two pages.
    engine::ScrollRect* const scroll = GetScroll();
    if (std::exchange(_pointer, std::nullopt) && scroll) SnapToNearest(*scroll);
}

void ScrollRectSnap::Start() {
    _swipeThreshold = _threshold;
    SetScreens();
}

void ScrollRectSnap::LateUpdate() {
    const float seconds = GetEngine().GetClock().RealDelta();
    // Runs before Animate, so a new snap already moves the view in this frame.
    RunRequest();
    _swipeTimer += seconds;
    engine::ScrollRect* const scroll = GetScroll();
    if (_lerp && scroll) Animate(*scroll, seconds);
}

engine::ScrollRect* ScrollRectSnap::GetScroll() {
    if (!_scroll) _scroll = Owner().Get<engine::ScrollRect>();
    // Read once, before a snap can switch inertia off. OnDrag and EndSnap restore this value, so
    // GetScroll has to run before them.
    if (_scroll && !_cachedInertia) _cachedInertia = _scroll->Inertia();
    return _scroll.Get();
}

// Refills and returns the shared _children buffer, so the next call overwrites an earlier result.
// It doesn't look up the scroll view itself; callers use GetScroll first.
const std::vector<engine::Node*>& ScrollRectSnap::GetActiveChildren() {
    _children.clear();
    const engine::Node* const content = _scroll ? _scroll->Content() : nullptr;
    for (int i = 0; content && i < content->ChildCount(); ++i)
        if (content->Child(i).IsActiveSelf()) _children.push_back(&content->Child(i));
    return _children;
}

void ScrollRectSnap::SetVirtualPoints(float minimalStep) {
    // Spreads the pages evenly from 0 to 1: five pages are 0.25 apart. A single page avoids the
    // division by zero. Vertically the order is reversed, because 1 is the top.
    const float step = _screens == 1 ? 1 : 1 / static_cast<float>(_screens - 1);
    _points.clear();
    for (int i = 0; i < _screens; ++i) {
        const float point = step * static_cast<float>(i);
        _points.push_back(PullToEnd(_snapHorizontally ? point : 1 - point, minimalStep));
    }
}

void ScrollRectSnap::SetRealPoints(const std::vector<engine::Node*>& children, float minimalStep) {
    const engine::Node& content = *_scroll->Content();
    const int axis = _snapHorizontally ? 0 : 1;
    const float hidden = content.Size()[axis] - _scroll->Viewport().Size()[axis];
    _points.assign(static_cast<std::size_t>(_screens), 0);
    // Content that fits into the view completely has only one position.
    if (hidden <= 0) return;
    for (std::size_t i = 0; i < _points.size(); ++i) {
        const engine::Rect child = children[i]->BoundsIn(content);
        // With 1000 hidden, a child starting 500 from the left, or 500 below the top, gets 0.5.
        // The clamp below keeps late children, which cannot reach the view's edge, at the last
        // position.
        const float point = _snapHorizontally ? (child.Min().x - content.Rect().Min().x) / hidden
                                              : (child.Max().y - content.Rect().Max().y) / hidden + 1;
        _points[i] = std::clamp(PullToEnd(point, minimalStep), 0.0f, 1.0f);
    }
}

float ScrollRectSnap::PullToEnd(float point, float minimalStep) const {
    if (!_tryMoveSnapToViewportCenter) return point;
    if (point < minimalStep) return minimalStep > 1 ? 1 : 0;
    return point > 1 - minimalStep ? 1 : point;
}

void ScrollRectSnap::RunRequest() {
    if (!_callAfterRectTransformUpdate) return;
    // The request is cleared last, so that requests made by listeners in the meantime are dropped.
    struct Clearing {
        ~Clearing() { request.reset(); }
        std::optional<Request>& request;
    } const clearing{_callAfterRectTransformUpdate};
    // Works on a copy, since a listener may call Snap and overwrite the stored request during the
    // run.
    const Request request = *_callAfterRectTransformUpdate;
    SnapInit(request.index, request.instant);
}

void ScrollRectSnap::SnapInit(int index, bool instant) {
    UpdateCurrentTarget(index);
    if (engine::ScrollRect* const scroll = GetScroll()) BeginSnap(*scroll, instant);
}

// Snaps to a free position on one axis. The current page index stays as it is, and so does the
// target on the other axis.
void ScrollRectSnap::SnapTo(int axis, float position, bool instant) {
    SetScreens();
    engine::ScrollRect* const scroll = GetScroll();
    if (!scroll) return;
    _target[axis] = position;
    BeginSnap(*scroll, instant);
}

void ScrollRectSnap::BeginSnap(engine::ScrollRect& scroll, bool instant) {
    // Remaining inertia would move the content while the snap is positioning it.
    scroll.SetInertia(false);
    _lerp = !instant;
    _currentSnapTime = 0;
    SetCenteredObject(_currentTarget);
    _onSnapBeginEvent.Raise();
    // An instant snap raises its begin and end events within this one call.
    if (!instant) return;
    scroll.SetNormalizedPosition(_target);
    EndSnap(scroll);
}

void ScrollRectSnap::EndSnap(engine::ScrollRect& scroll) {
    scroll.SetInertia(*_cachedInertia);
    // Cleared before the events, so a snap that a listener begins with SnapTo is not cancelled
    // here.
    _lerp = false;
    _onSnapEndEvent.Raise();
    _onDragEndIndexEvent.Raise(_currentTarget);
    const std::vector<engine::Node*>& children = GetActiveChildren();
    const auto index = static_cast<std::size_t>(_currentTarget);
    // Virtual pages may have no child, and a negative target becomes a huge index; both get only
    // the index event.
    if (index < children.size()) _onDragEndEvent.Raise(children[index]);
}

void ScrollRectSnap::UpdateCurrentTarget(int index) {
    SetScreens();
    engine::ScrollRect* const scroll = GetScroll();
    if (!scroll) return;
    const auto count = static_cast<int>(_points.size());
    SetCurrentTarget(std::clamp(index, 0, std::max(0, count - 1)));
    // Starts from the present position, so an axis without snapping doesn't move. An index out of
    // range also leaves it there: with three points, index 5 selects page 2 but sets no new
    // position.
    _target = scroll->NormalizedPosition();
    if (index < 0 || index >= count) return;
    const float point = _points[static_cast<std::size_t>(index)];
    if (_snapHorizontally) _target.x = point;
    if (_snapVertically) _target.y = point;
}

void ScrollRectSnap::SetCenteredObject(int number) {
    const std::vector<engine::Node*>& children = GetActiveChildren();
    const auto count = static_cast<int>(children.size());
    // With neglected children, a number out of range keeps the previous object. Otherwise it is
    // clamped, so page 7 with three children centres the last one.
    if (_neglectSomeChildren && (number < 0 || number >= count)) return;
    const auto index = static_cast<std::size_t>(std::clamp(number, 0, std::max(0, count - 1)));
    _centeredObject = children.empty() ? nullptr : children[index];
}

void ScrollRectSnap::SnapToNearest(engine::ScrollRect& scroll) {
    if (scroll.Horizontal() && _snapHorizontally)
        Snap(FindNearest(scroll.NormalizedPosition(0), _points), false);
    if (scroll.Vertical() && _snapVertically) Snap(FindNearest(scroll.NormalizedPosition(1), _points), false);
}

void ScrollRectSnap::Animate(engine::ScrollRect& scroll, float seconds) {
    _currentSnapTime += seconds;
    // A snap time of zero or less finishes in the first frame.
    const float eased = _snapTime > 0 ? _tweenEase.EasedValue(_currentSnapTime / _snapTime) : 1;
    if (eased >= 1) {
        scroll.SetNormalizedPosition(_target);
        return EndSnap(scroll);
    }
    const engine::Vec2 position = scroll.NormalizedPosition();
    // Covers the eased share of the remaining way, not of the whole: from 0 to 1, shares of 0.25
    // and 0.5 give 0.25 and then 0.625. A curve that dips below zero must not push the view
    // backwards.
    scroll.SetNormalizedPosition(position + (_target - position) * std::max(0.0f, eased));
}

}  // namespace framework
