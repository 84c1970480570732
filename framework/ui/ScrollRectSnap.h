#pragma once

#include <optional>
#include <span>
#include <vector>

#include "engine/canvas/ScrollRect.h"
#include "framework/core/WeakEvent.h"
#include "framework/ui/TweenEasing.h"

namespace framework {

/// Makes a scroll view come to rest on one of its pages, which are the active children of its content.
/// Belongs on the scroll view's object, where both are told of the same drags.
///
/// Pages count from the left, or from the top. All snaps but the raw ones begin in the next late update, with
/// the layout settled, and the latest request counts.
class ScrollRectSnap : public engine::Component,
                       public engine::IBeginDrag,
                       public engine::IDrag,
                       public engine::IEndDrag {
public:
    static void Describe(engine::Descriptor<ScrollRectSnap>& d);

    /// -1 as long as there is none.
    int CurrentTarget() const { return _currentTarget; }
    void SetCurrentTarget(int target);
    int GetCurrentIndex() const { return _currentTarget; }
    int GetScreensCount() const { return _screens; }
    engine::Node* GetCenteredObject() const { return _centeredObject.Get(); }
    bool HasVirtualChildren() const { return _virtualChildrenCount > 0; }
    bool IsLerping() const { return _lerp; }

    /// Counts the pages and finds their places anew. Without pages the former places stay.
    void SetScreens();
    /// From now on there are so many pages, evenly spread, whatever the content holds; 0 ends that.
    void OverrideChildrenCount(int count);
    void EnableHorizontalSnap(bool enable) { _snapHorizontally = enable; }
    void EnableVerticalSnap(bool enable) { _snapVertically = enable; }

    void Snap(int index, bool instant);
    void Snap(engine::Node* obj, bool instant);
    void NextTarget();
    void PreviousTarget();
    /// To any normalized position, beginning at once.
    void SnapHorizontal(float horizontalPosition, bool instant) { SnapTo(0, horizontalPosition, instant); }
    void SnapVertical(float verticalPosition, bool instant) { SnapTo(1, verticalPosition, instant); }

    /// -1 where there are not as many pages.
    void GetNearestScreens(int& first, int& second) const;
    /// The lower one of two that are equally near; 0 for an empty list.
    static int FindNearest(float f, std::span<const float> array);

    void OnBeginDrag(engine::PointerEvent& event) override;
    void OnDrag(engine::PointerEvent& event) override;
    void OnEndDrag(engine::PointerEvent& event) override;
    /// To be wired to the scroll view's onValueChanged where the current page follows the finger.
    void OnScrollValueChanged(engine::Vec2 position);

    WeakEvent<>& OnDragStartEvent() { return _onDragStartEvent; }
    /// These three come with every snap, also with those that code asks for.
    WeakEvent<>& OnSnapBeginEvent() { return _onSnapBeginEvent; }
    WeakEvent<>& OnSnapEndEvent() { return _onSnapEndEvent; }
    WeakEvent<int>& OnDragEndIndexEvent() { return _onDragEndIndexEvent; }
    /// With the page's object, if there is one.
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

    /// Null when there is none.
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
    /// Those whose name begins with "__" are no pages.
    bool _neglectSomeChildren = false;
    /// Pages near an end rest at that end.
    bool _tryMoveSnapToViewportCenter = false;
    float _snapTime = 0.25f;
    engine::Ref<engine::ScrollRect> _scroll;

    int _currentTarget = -1;
    int _screens = 0;
    int _virtualChildrenCount = 0;
    int _swipeThreshold = 0;
    /// The normalized position of each page.
    std::vector<float> _points;
    engine::Vec2 _target;
    bool _lerp = false;
    float _currentSnapTime = 0;
    /// The scroll view's own setting, which snaps switch off for a while.
    std::optional<bool> _cachedInertia;
    /// The one that drags the pages.
    std::optional<int> _pointer;
    float _swipeTimer = 0;
    float _startPosX = 0;
    engine::Ref<engine::Node> _centeredObject;
    const TweenEasing _tweenEase = TweenEasing::CreateSimple(EasingType::EaseOut, 0.8f);
    /// One list for all looks at the children.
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
