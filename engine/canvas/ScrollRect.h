#pragma once

#include <optional>

#include "engine/canvas/PointerEvents.h"
#include "engine/data/Descriptor.h"
#include "engine/data/Event.h"

namespace engine {

/// What happens where the content ends: it can be pulled a little further and springs back, or it stops.
enum class ScrollEdges { Elastic, Clamped };

template <>
struct EnumNames<ScrollEdges> {
    static constexpr std::pair<std::string_view, ScrollEdges> VALUES[] = {{"elastic", ScrollEdges::Elastic},
                                                                          {"clamped", ScrollEdges::Clamped}};
};

/// Shows a part of a larger content, which fingers and the wheel move. It moves in real time.
///
/// The content must be a child of the viewport. One that is smaller than the viewport keeps to the side that
/// its pivot is at.
class ScrollRect : public Component, public IBeginDrag, public IDrag, public IEndDrag, public IScroll {
public:
    static void Describe(Descriptor<ScrollRect>& d);

    Node* Content() const { return _content.Get(); }
    void SetContent(Node* content) { _content = content; }
    /// The window onto the content: the own node unless another is set.
    Node& Viewport() const { return _viewport ? *_viewport : Owner(); }

    /// The directions in which fingers and the wheel may move it.
    bool Horizontal() const { return _scrolls[0]; }
    void SetHorizontal(bool scrolls) { _scrolls[0] = scrolls; }
    bool Vertical() const { return _scrolls[1]; }
    void SetVertical(bool scrolls) { _scrolls[1] = scrolls; }
    void SetEdges(ScrollEdges edges) { _edges = edges; }
    /// Whether it rolls on when a finger lets go in a movement.
    bool Inertia() const { return _inertia; }
    void SetInertia(bool rolls) { _inertia = rolls; }

    /// 0 when the left or lower end of the content is in view, 1 at the other end; axis 0 is horizontal.
    /// Always 0 when the content is no larger than the viewport.
    float NormalizedPosition(int axis);
    Vec2 NormalizedPosition() { return {NormalizedPosition(0), NormalizedPosition(1)}; }
    /// Also stops the movement.
    void SetNormalizedPosition(int axis, float position);
    void SetNormalizedPosition(Vec2 position);

    /// In canvas units a second.
    Vec2 Velocity() const { return _velocity; }
    void StopMovement() { _velocity = {}; }
    bool IsDragged() const { return _finger.has_value(); }

    /// Raised with the normalized position once in every frame in which that or the content's size has
    /// changed.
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

    /// Measures content and viewport anew.
    void UpdateBounds();
    /// Both in the viewport's space, as they were last measured. A small content counts as large as the
    /// viewport.
    const Rect& ContentBounds() const { return _contentBounds; }
    const Rect& ViewBounds() const { return _viewBounds; }
    /// All movements of the content go through here.
    virtual void SetContentAnchoredPosition(Vec2 position);

private:
    /// How far the content has to go back after a shift, so that no room is left beside it.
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
    Rect _toldContentBounds;
    Rect _toldViewBounds;

    /// The pointer that drags it: the one that set out last.
    std::optional<int> _finger;
    Vec2 _fingerPlace;
    Vec2 _velocity;
    bool _isNew = true;
};

}  // namespace engine
