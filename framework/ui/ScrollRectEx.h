#pragma once

#include "framework/ui/ScrollRectSnap.h"

namespace framework {

/// The scroll view that nearly all screens use. It passes drags that run across its scroll direction on to
/// the scroll views that contain it, and raises events when the player pulls its content down from the top to
/// refresh it.
///
/// Scroll views above it in the hierarchy receive such drags automatically. Set the parents only if other
/// views should get them.
class ScrollRectEx : public engine::ScrollRect {
public:
    static void Describe(engine::Descriptor<ScrollRectEx>& d);

    void SetParentScroll(ScrollRectEx* scroll) { _parentScroll = scroll; }
    ScrollRectEx* GetParentScroll() const { return _parentScroll.Get(); }
    void SetParentSnap(ScrollRectSnap* snap) { _parentSnap = snap; }

    bool IsBeingDragged() const { return _isBeingDragged; }
    void SetBeingDragged(bool isDragged) { _isBeingDragged = isDragged; }

    /// These functions set the normalised position without stopping a running movement. They don't touch
    /// content that is already in place.
    void SetNormalizedPositionFast(engine::Vec2 value);
    void SetNormalizedPositionOptimized(float value, int axis);
    /// The viewport's bounds when they were last measured.
    const engine::Rect& GetViewBounds() const { return ViewBounds(); }

    /// Calls `action` with each parent that is set, as the given kind of handler.
    template <class Handler, class Action>
    void DoForParents(const Action& action) const {
        const auto call = [&action](const auto& parent) {
            if (parent) action(static_cast<Handler&>(*parent));
        };
        call(_parentScroll);
        call(_parentWithNormalScroll);
        call(_parentSnap);
    }

    /// Whether a finger touches the screen anywhere.
    static bool IsAnyTouch();

    /// Raised when the content has been pulled down far enough to refresh it.
    WeakEvent<>& OnPullStart() { return _onPullStart; }
    /// Raised when the player has released the pulled content and it moves back: the time to refresh it.
    WeakEvent<>& OnPullEnd() { return _onPullEnd; }

    void OnBeginDrag(engine::PointerEvent& event) override;
    void OnDrag(engine::PointerEvent& event) override;
    void OnEndDrag(engine::PointerEvent& event) override;
    bool WantsDrag(const engine::PointerEvent& event) const override;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;

private:
    bool HasParents() const { return _parentScroll || _parentWithNormalScroll || _parentSnap; }
    void WatchPull();

    engine::Ref<ScrollRectEx> _parentScroll;
    engine::Ref<ScrollRectSnap> _parentSnap;
    engine::Ref<engine::ScrollRect> _parentWithNormalScroll;
    /// Whether the list returns to its beginning each time it is activated, for lists with the newest entry
    /// first. It keeps its position while a popup covers it. The content's anchors and pivot must be at its
    /// beginning.
    bool _startsOver = false;
    bool _disablePullUpdate = false;
    int _pullToUpdateOffset = 100;

    /// The pointer that drags the content or the parents. A later drag takes over, unless one of the two
    /// drags is for the parents.
    std::optional<int> _pointer;
    bool _routeToParent = false;
    bool _isBeingDragged = false;
    bool _pullInProgress = false;
    WeakEvent<> _onPullStart;
    WeakEvent<> _onPullEnd;
};

}  // namespace framework
