#include "engine/canvas/ScrollRect.h"

#include "engine/canvas/EventSystem.h"
#include "engine/core/Engine.h"
#include "engine/render/View.h"

namespace engine {
namespace {

/// The fraction of its speed that the content keeps per second after the finger has lifted.
constexpr float REMAINING_SPEED = 0.135f;
constexpr float SLOWEST = 5;
constexpr float FASTEST = 8000;
/// The speed, in canvas units per second, above which a touch only stops the list and presses nothing on it.
constexpr float CATCH_SPEED = 150;
/// The natural frequency of the spring that pulls the content back to its edges, in radians per second.
constexpr float SPRING = 12;
/// The fraction of the finger's movement that the content follows just beyond its edge. It decreases further
/// out.
constexpr float RUBBER = 0.55f;
constexpr float WHEEL_NOTCH = 90;
/// Movements are calculated in steps of at most this length, so that they look alike at every frame rate.
constexpr float STEP_SECONDS = 1.0f / 240;

/// Returns how far the content moves beyond its edge when the finger has moved `way` beyond it. The content
/// follows less and less, and never by a whole viewport.
float Stretch(float way, float viewSize) {
    const float strain = std::abs(way) * RUBBER / viewSize + 1;
    return std::copysign((1 - 1 / strain) * viewSize, way);
}

/// Returns the content's speed as a fraction of the finger's, where the content is `shown` units beyond its
/// edge.
float StretchSlope(float shown, float viewSize) {
    if (shown == 0) return 1;
    const float part = std::min(std::abs(shown) / viewSize, 1.0f);
    return RUBBER * (1 - part) * (1 - part);
}

float Unstretch(float shown, float viewSize) {
    const float part = std::min(std::abs(shown) / viewSize, 0.99f);
    return std::copysign((1 / (1 - part) - 1) * viewSize / RUBBER, shown);
}

}  // namespace

void ScrollRect::Describe(Descriptor<ScrollRect>& d) {
    d.Field("content", &ScrollRect::_content).Required();
    d.Field("viewport", &ScrollRect::_viewport);
    d.Property("horizontal", &ScrollRect::Horizontal, &ScrollRect::SetHorizontal);
    d.Property("vertical", &ScrollRect::Vertical, &ScrollRect::SetVertical);
    d.Field("edges", &ScrollRect::_edges);
    d.Field("inertia", &ScrollRect::_inertia);
    d.Event("onValueChanged", &ScrollRect::_valueChanged);
    d.Methods<&ScrollRect::StopMovement>();
}

float ScrollRect::NormalizedPosition(int axis) {
    UpdateBounds();
    const float hidden = _contentBounds.size[axis] - _viewBounds.size[axis];
    return hidden > 0.01f ? (_viewBounds.Min()[axis] - _contentBounds.Min()[axis]) / hidden : 0;
}

void ScrollRect::SetNormalizedPosition(int axis, float position) {
    UpdateBounds();
    _velocity[axis] = 0;
    const float hidden = _contentBounds.size[axis] - _viewBounds.size[axis];
    if (hidden > 0.01f) Shift(axis, _viewBounds.Min()[axis] - position * hidden - _contentBounds.Min()[axis]);
}

void ScrollRect::SetNormalizedPosition(Vec2 position) {
    SetNormalizedPosition(0, position.x);
    SetNormalizedPosition(1, position.y);
}

void ScrollRect::OnBeginDrag(PointerEvent& event) {
    // Follow the finger from the point where it crossed the drag threshold, however far it moved within that
    // frame.
    const EventSystem* const events = GetEngine().Find<EventSystem>();
    const float lost =
        events ? std::min(1.0f, events->DragThreshold() / std::max(1.0f, event.delta.Length())) : 0;
    const std::optional<Vec2> finger =
        View::Main().ToLocal(Viewport(), event.position - event.delta * (1 - lost));
    if (!_content || !finger) return;
    _finger = event.pointer;
    _fingerPlace = *finger;
    _velocity = {};
}

void ScrollRect::OnDrag(PointerEvent& event) {
    // If another finger has taken over from this one but lifted first, this one continues the drag.
    if (!_finger) ScrollRect::OnBeginDrag(event);
    if (_finger != event.pointer || !_content) return;
    const std::optional<Vec2> finger = View::Main().ToLocal(Viewport(), event.position);
    if (!finger) return;
    UpdateBounds();
    const Vec2 way = *finger - std::exchange(_fingerPlace, *finger);
    Vec2 position = _content->AnchoredPosition();
    for (const int axis : {0, 1}) {
        if (!_scrolls[axis]) continue;
        // Calculate where the content would be if it followed the finger freely. This can't be remembered
        // from the last event, because the content's edges may have moved since.
        const float view = _viewBounds.size[axis];
        const float former = WayBack(axis);
        const float shift = way[axis] + former - Unstretch(former, view);
        const float back = WayBack(axis, shift);
        position[axis] += shift + back;
        if (_edges == ScrollEdges::Elastic) position[axis] -= Stretch(back, view);
    }
    SetContentAnchoredPosition(position);
}

void ScrollRect::OnEndDrag(PointerEvent& event) {
    if (_finger != event.pointer) return;
    _finger.reset();
    if (_inertia) _velocity = FlingVelocity(event);
}

void ScrollRect::OnScroll(PointerEvent& event) {
    if (!_content) return;
    UpdateBounds();
    for (const int axis : {0, 1}) {
        const float way = -event.scroll[axis] * WHEEL_NOTCH;
        if (!_scrolls[axis] || way == 0) continue;
        const float possible = way + WayBack(axis, way);
        if (std::abs(possible) < 0.5f) continue;
        _velocity[axis] = 0;
        Shift(axis, possible);
        event.isUsed = true;
    }
}

bool ScrollRect::CatchesPress(const PointerEvent& /*event*/) {
    const bool isRolling = _velocity.Length() > CATCH_SPEED;
    _velocity = {};
    return isRolling;
}

bool ScrollRect::WantsDrag(const PointerEvent& event) const {
    return _scrolls[std::abs(event.delta.x) > std::abs(event.delta.y) ? 0 : 1];
}

void ScrollRect::OnEnable() {
    _isNew = true;
}

void ScrollRect::OnDisable() {
    _finger.reset();
    _velocity = {};
}

void ScrollRect::LateUpdate() {
    if (!_content) return;
    UpdateBounds();
    for (const int axis : {0, 1}) {
        if (_isNew) {
            Shift(axis, WayBack(axis));
        } else if (!_finger) {
            Roll(axis, GetEngine().GetClock().RealDelta());
        }
    }
    _isNew = false;
    if (_reportedContentBounds == _contentBounds && _reportedViewBounds == _viewBounds) return;
    _reportedContentBounds = _contentBounds;
    _reportedViewBounds = _viewBounds;
    _valueChanged.Raise(NormalizedPosition());
}

void ScrollRect::UpdateBounds() {
    _viewBounds = Viewport().Rect();
    if (!_content) {
        _contentBounds = {};
        return;
    }
    _contentBounds = _content->BoundsIn(Viewport());
    for (const int axis : {0, 1}) {
        const float missing = _viewBounds.size[axis] - _contentBounds.size[axis];
        if (missing <= 0) continue;
        _contentBounds.position[axis] -= missing * _content->Pivot()[axis];
        _contentBounds.size[axis] = _viewBounds.size[axis];
    }
}

void ScrollRect::SetContentAnchoredPosition(Vec2 position) {
    if (!_content || _content->AnchoredPosition() == position) return;
    _content->SetAnchoredPosition(position);
    UpdateBounds();
}

float ScrollRect::WayBack(int axis, float shift) const {
    const float before = _contentBounds.Min()[axis] + shift - _viewBounds.Min()[axis];
    const float after = _viewBounds.Max()[axis] - _contentBounds.Max()[axis] - shift;
    // Smaller distances are rounding errors.
    if (before > 0.01f) return -before;
    return after > 0.01f ? after : 0;
}

void ScrollRect::Shift(int axis, float distance) {
    if (!_content || distance == 0) return;
    Vec2 position = _content->AnchoredPosition();
    position[axis] += distance;
    SetContentAnchoredPosition(position);
}

Vec2 ScrollRect::FlingVelocity(const PointerEvent& event) const {
    const View view = View::Main();
    const auto end = view.ToLocal(Viewport(), event.position);
    const auto start = view.ToLocal(Viewport(), event.position - event.velocity);
    if (!end || !start) return {};
    Vec2 velocity = *end - *start;
    for (const int axis : {0, 1}) {
        if (!_scrolls[axis]) velocity[axis] = 0;
        velocity[axis] *= StretchSlope(WayBack(axis), _viewBounds.size[axis]);
        velocity[axis] = std::clamp(velocity[axis], -FASTEST, FASTEST);
    }
    return velocity;
}

void ScrollRect::Roll(int axis, float seconds) {
    float& velocity = _velocity[axis];
    float back = WayBack(axis);
    if (velocity == 0 && back == 0) return;
    if (_edges == ScrollEdges::Clamped && back != 0) {
        velocity = 0;
        return Shift(axis, back);
    }
    float way = 0;
    while (seconds > 0 && (velocity != 0 || back != 0)) {
        const float step = std::min(seconds, STEP_SECONDS);
        seconds -= step;
        if (back != 0) {
            // A critically damped spring, which doesn't swing.
            const float pull = velocity - SPRING * back;
            const float rest = std::exp(-SPRING * step);
            const float beyond = (-back + pull * step) * rest;
            velocity = (velocity - SPRING * pull * step) * rest;
            way += beyond + back;
            const bool isHome = std::abs(beyond) < 0.2f && std::abs(velocity) < SLOWEST;
            if (isHome) {
                way -= beyond;
                velocity = 0;
            }
        } else {
            if (!_inertia || std::abs(velocity) < SLOWEST) velocity = 0;
            const float rest = std::pow(REMAINING_SPEED, step);
            way += velocity * (rest - 1) / std::log(REMAINING_SPEED);
            velocity *= rest;
        }
        back = WayBack(axis, way);
        if (_edges == ScrollEdges::Clamped && back != 0) {
            way += back;
            velocity = 0;
            break;
        }
    }
    Shift(axis, way);
}

}  // namespace engine
