#pragma once

#include <optional>

#include "engine/canvas/PointerEvents.h"
#include "engine/data/Descriptor.h"
#include "engine/data/Event.h"

namespace engine {

/// The behaviour at the ends of the content: it can be pulled a little further and springs back, or it stops.
enum class ScrollEdges { Elastic, Clamped };

template <>
struct EnumNames<ScrollEdges> {
    static constexpr std::pair<std::string_view, ScrollEdges> VALUES[] = {{"elastic", ScrollEdges::Elastic},
                                                                          {"clamped", ScrollEdges::Clamped}};
};

/// Shows a part of its content, which can be moved with fingers and the mouse wheel. Movements use real time.
///
/// The content must be a child of the viewport. If it is smaller than the viewport, its pivot decides where
/// it stays: with a pivot at its top, it stays at the top.
class ScrollRect : public Component, public IBeginDrag, public IDrag, public IEndDrag, public IScroll {
public:
    static void Describe(Descriptor<ScrollRect>& d);

    Node* Content() const { return _content.Get(); }
    void SetContent(Node* content) { _content = content; }
    /// The window that shows the content; this component's own node if not set.
    Node& Viewport() const { return _viewport ? *_viewport : Owner(); }

    /// Whether fingers and the mouse wheel can move the content in this direction.
    bool Horizontal() const { return _scrolls[0]; }
    void SetHorizontal(bool scrolls) { _scrolls[0] = scrolls; }
    bool Vertical() const { return _scrolls[1]; }
    void SetVertical(bool scrolls) { _scrolls[1] = scrolls; }
    void SetEdges(ScrollEdges edges) { _edges = edges; }
    /// Whether the content keeps moving when a finger lifts during a movement.
    bool Inertia() const { return _inertia; }
    void SetInertia(bool rolls) { _inertia = rolls; }

    /// Returns 0 while the viewport shows the left or lower end of the content, and 1 while it shows the
    /// opposite end. Below 0 or above 1 while the content is pulled beyond its end. Axis 0 is horizontal.
    /// Always 0 if the content isn't larger than the viewport.
    float NormalizedPosition(int axis);
    Vec2 NormalizedPosition() { return {NormalizedPosition(0), NormalizedPosition(1)}; }
    /// Also stops the content's movement along the axis.
    void SetNormalizedPosition(int axis, float position);
    void SetNormalizedPosition(Vec2 position);

    /// In canvas units per second.
    Vec2 Velocity() const { return _velocity; }
    void StopMovement() { _velocity = {}; }
    bool IsDragged() const { return _finger.has_value(); }

    /// Raised with the normalised position, at most once per frame, after the content has moved or the
    /// content or the viewport has changed its size. Content that is smaller than the viewport counts as
    /// equally large. Also raised in the first frame.
    Event<Vec2>& ValueChanged() { return _valueChanged; }

    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnScroll(PointerEvent& event) override;
    bool CatchesPress(const PointerEvent& event) override;
    bool WantsDrag(const PointerEvent& event) const override;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void LateUpdate() override;

    /// Measures the content and the viewport again.
    void UpdateBounds();
    /// The last measured rectangles, in the viewport's coordinates. Content that is smaller than the viewport
    /// counts as equally large.
    const Rect& ContentBounds() const { return _contentBounds; }
    const Rect& ViewBounds() const { return _viewBounds; }
    /// Moves the content. All movements by this class go through this function.
    virtual void SetContentAnchoredPosition(Vec2 position);

private:
    /// Returns how far the content has to move back after a shift, so that it leaves no empty space in the
    /// viewport.
    float WayBack(int axis, float shift = 0) const;
    void Shift(int axis, float distance);
    Vec2 FlingVelocity(const PointerEvent& event) const;
    void Roll(int axis, float seconds);

    Ref<Node> _content;
    Ref<Node> _viewport;
    std::array<bool, 2> _scrolls{false, true};
    ScrollEdges _edges = ScrollEdges::Elastic;
    bool _inertia = true;
    Event<Vec2> _valueChanged;

    Rect _contentBounds;
    Rect _viewBounds;
    Rect _reportedContentBounds;
    Rect _reportedViewBounds;

    /// The pointer that drags the content. If there are several, the last one that started to drag.
    std::optional<int> _finger;
    Vec2 _fingerPlace;
    Vec2 _velocity;
    bool _isNew = true;
};

}  // namespace engine
