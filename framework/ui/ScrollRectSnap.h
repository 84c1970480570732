#pragma once

#include <optional>
#include <span>
#include <vector>

#include "engine/canvas/ScrollRect.h"
#include "framework/core/WeakEvent.h"
#include "framework/ui/TweenEasing.h"

namespace framework {

/// Makes a scroll view snap to its pages, normally the active children of its content. It must be on the same
/// node as the scroll view, so that both receive the same drags.
///
/// Pages are counted from the left or from the top. Snaps to a page begin in the next late update, when the
/// layout has settled. If there are several requests until then, the latest one counts. Requests that
/// listeners make while a snap begins, or during an instant snap, are dropped.
class ScrollRectSnap : public engine::Component,
                       public engine::IBeginDrag,
                       public engine::IDrag,
                       public engine::IEndDrag {
public:
    static void Describe(engine::Descriptor<ScrollRectSnap>& d);

    /// -1 until there is a current page.
    int CurrentTarget() const { return _currentTarget; }
    void SetCurrentTarget(int target);
    int GetCurrentIndex() const { return _currentTarget; }
    int GetScreensCount() const { return _screens; }
    engine::Node* GetCenteredObject() const { return _centeredObject.Get(); }
    bool HasVirtualChildren() const { return _virtualChildrenCount > 0; }
    bool IsLerping() const { return _lerp; }

    /// Counts the pages and calculates their positions again. If there are no pages, the previous positions
    /// are kept.
    void SetScreens();
    /// Uses `count` evenly spaced pages from now on, whatever the content contains. 0 returns to the real
    /// pages.
    void OverrideChildrenCount(int count);
    void EnableHorizontalSnap(bool enable) { _snapHorizontally = enable; }
    void EnableVerticalSnap(bool enable) { _snapVertically = enable; }

    void Snap(int index, bool instant);
    void Snap(engine::Node* obj, bool instant);
    void NextTarget();
    void PreviousTarget();
    /// These functions snap to any normalised position, and begin at once.
    void SnapHorizontal(float horizontalPosition, bool instant) { SnapTo(0, horizontalPosition, instant); }
    void SnapVertical(float verticalPosition, bool instant) { SnapTo(1, verticalPosition, instant); }

    /// Finds the nearest and the second nearest page. An index is -1 if there is no such page.
    void GetNearestScreens(int& first, int& second) const;
    /// Returns the index of the value nearest to `f`: the lower one if two are equally near, and 0 for an
    /// empty list.
    static int FindNearest(float f, std::span<const float> array);

    void OnBeginDrag(engine::PointerEvent& event) override;
    void OnDrag(engine::PointerEvent& event) override;
    void OnEndDrag(engine::PointerEvent& event) override;
    /// Wire this to the scroll view's `onValueChanged` if the current page should change during a drag.
    void OnScrollValueChanged(engine::Vec2 position);

    WeakEvent<>& OnDragStartEvent() { return _onDragStartEvent; }
    /// This event and the next three are raised for all snaps, including those requested by code. The end of
    /// an interrupted snap isn't reported.
    WeakEvent<>& OnSnapBeginEvent() { return _onSnapBeginEvent; }
    WeakEvent<>& OnSnapEndEvent() { return _onSnapEndEvent; }
    WeakEvent<int>& OnDragEndIndexEvent() { return _onDragEndIndexEvent; }
    /// Passes the page's node. Not raised if there is none.
    WeakEvent<engine::Ref<engine::Node>>& OnDragEndEvent() { return _onDragEndEvent; }
    WeakEvent<int>& TargetIndexChangedEvent() { return _targetIndexChangedEvent; }

protected:
    void Awake() override { GetScroll(); }
    void OnDisable() override;
    void Start() override;
    void LateUpdate() override;

private:
    struct Request {
        int index;
        bool instant;
    };

    /// Null if there is no scroll view.
    engine::ScrollRect* GetScroll();
    const std::vector<engine::Node*>& GetActiveChildren();

    void SetVirtualPoints(float minimalStep);
    void SetRealPoints(const std::vector<engine::Node*>& children, float minimalStep);
    float PullToEnd(float point, float minimalStep) const;

    void RunRequest();
    void SnapInit(int index, bool instant);
    void SnapTo(int axis, float position, bool instant);
    void BeginSnap(engine::ScrollRect& scroll, bool instant);
    void EndSnap(engine::ScrollRect& scroll);
    void UpdateCurrentTarget(int index);
    void SetCenteredObject(int number);
    void SnapToNearest(engine::ScrollRect& scroll);
    void Animate(engine::ScrollRect& scroll, float seconds);

    int _threshold = 60;
    bool _useSwipe = true;
    bool _useDrag = true;
    bool _snapHorizontally = true;
    bool _snapVertically = true;
    /// Whether children whose names begin with "__" don't count as pages. They must come after the pages.
    /// Takes precedence over `OverrideChildrenCount`.
    bool _neglectSomeChildren = false;
    /// Whether pages near an end of the content snap to that end.
    bool _tryMoveSnapToViewportCenter = false;
    float _snapTime = 0.25f;
    engine::Ref<engine::ScrollRect> _scroll;

    int _currentTarget = -1;
    int _screens = 0;
    int _virtualChildrenCount = 0;
    int _swipeThreshold = 0;
    /// The normalised position of each page.
    std::vector<float> _points;
    engine::Vec2 _target;
    bool _lerp = false;
    float _currentSnapTime = 0;
    /// The scroll view's own inertia setting, which is turned off during a snap.
    std::optional<bool> _cachedInertia;
    /// The pointer that drags the pages.
    std::optional<int> _pointer;
    float _swipeTimer = 0;
    float _startPosX = 0;
    engine::Ref<engine::Node> _centeredObject;
    const TweenEasing _tweenEase = TweenEasing::CreateSimple(EasingType::EaseOut, 0.8f);
    /// The result of `GetActiveChildren`, kept as a member to reuse its memory.
    std::vector<engine::Node*> _children;
    std::optional<Request> _callAfterRectTransformUpdate;

    WeakEvent<> _onDragStartEvent;
    WeakEvent<> _onSnapBeginEvent;
    WeakEvent<> _onSnapEndEvent;
    WeakEvent<int> _onDragEndIndexEvent;
    WeakEvent<engine::Ref<engine::Node>> _onDragEndEvent;
    WeakEvent<int> _targetIndexChangedEvent;
};

}  // namespace framework
