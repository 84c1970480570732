#pragma once

#include "framework/ui/ScrollRectSnap.h"

namespace framework {

/// The scroll view of all screens. It hands drags across its direction on to the scroll views that it lies
/// in, and tells when the player pulls its content down from the top to refresh it.
///
/// The views above it on the screen get such drags by themselves; parents have to be named only where others
/// are meant.
class ScrollRectEx : public engine::ScrollRect {
public:
    static void Describe(engine::Descriptor<ScrollRectEx>& d);

    void SetParentScroll(ScrollRectEx* scroll) { _parentScroll = scroll; }
    ScrollRectEx* GetParentScroll() const { return _parentScroll.Get(); }
    void SetParentSnap(ScrollRectSnap* snap) { _parentSnap = snap; }

    bool IsBeingDragged() const { return _isBeingDragged; }
    void SetBeingDragged(bool isDragged) { _isBeingDragged = isDragged; }

    /// These leave a movement going, and the content alone where it is in place already.
    void SetNormalizedPositionFast(engine::Vec2 value);
    void SetNormalizedPositionOptimized(float value, int axis);
    /// As they were last measured.
    const engine::Rect& GetViewBounds() const { return ViewBounds(); }

    /// Calls the action with each parent there is, seen as the given kind of handler.
    template <class Handler, class Action>
    void DoForParents(const Action& action) const {
        const auto call = [&action](const auto& parent) {
            if (parent) action(static_cast<Handler&>(*parent));
        };
        call(_parentScroll);
        call(_parentWithNormalScroll);
        call(_parentSnap);
    }

    /// Whether a finger is down anywhere.
    static bool IsAnyTouch();

    /// The content was pulled far enough.
    WeakEvent<>& OnPullStart() { return _onPullStart; }
    /// It was let go from there and is on its way back: the moment to refresh.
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
    /// Shows its beginning whenever it appears, for lists that have the newest first. Below a popup it stays
    /// where it was. The content must hang at its beginning.
    bool _startsOver = false;
    bool _disablePullUpdate = false;
    int _pullToUpdateOffset = 100;

    /// The pointer whose drag counts: the one that set out last.
    std::optional<int> _pointer;
    bool _routeToParent = false;
    bool _isBeingDragged = false;
    bool _pullInProgress = false;
    WeakEvent<> _onPullStart;
    WeakEvent<> _onPullEnd;
};

}  // namespace framework
