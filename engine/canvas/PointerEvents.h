#pragma once

#include "engine/canvas/Tap.h"
#include "engine/core/Node.h"
#include "engine/core/Ref.h"
#include "engine/render/InputEvent.h"

namespace engine {

/// An action of the mouse or a finger, passed to the active components that handle it. Points are in screen
/// pixels from the lower-left corner. Only the left mouse button can press anything.
struct PointerEvent {
    /// 0 for the mouse; fingers are counted from 1.
    int pointer = 0;
    Vec2 position;
    /// The movement that caused this event. At the start of a drag, this is the whole movement that led to
    /// it.
    Vec2 delta;
    /// The speed at the end of the movement, in pixels per second. Set when the finger lifts.
    Vec2 velocity;
    Vec2 pressPosition;
    /// The press, and the run of taps that it belongs to.
    Tap tap;
    /// Steps of the mouse wheel: up and right are positive.
    Vec2 scroll;
    /// `hit` is the frontmost object under the pointer when it was pressed, and `pressed` the one that
    /// handles the press or, if there is none, the tap.
    Ref<Node> hit;
    Ref<Node> pressed;
    /// The object that receives the drag. `OnBeginDrag` can hand the drag over by setting another object,
    /// whose `OnBeginDrag` is then called, too.
    Ref<Node> dragged;
    bool isDragging = false;
    /// Set by a handler of the mouse wheel that has used the event, so that it doesn't go on to the next
    /// ancestor. Cleared before each event.
    bool isUsed = false;
};

/// Handles a press. A pointer event goes to the frontmost object that was hit or, if that has no handler of
/// this kind, to its nearest ancestor that has one. All such handlers on that object are called.
class IPointerDown {
public:
    virtual ~IPointerDown() = default;
    virtual void OnPointerDown(PointerEvent& event) = 0;
};

/// Handles the end of a press. Called on the object that got OnPointerDown, wherever the pointer is by then,
/// and early if the press turns into a drag of another object.
class IPointerUp {
public:
    virtual ~IPointerUp() = default;
    virtual void OnPointerUp(PointerEvent& event) = 0;
};

/// Handles a tap: a press and a release on the same object, with no drag in between.
class IPointerClick {
public:
    virtual ~IPointerClick() = default;
    virtual void OnPointerClick(PointerEvent& event) = 0;

    /// Returns false for a tap that may have been meant for something else. None of the object's
    /// IPointerClick handlers is called then.
    virtual bool Takes(const Tap& /*tap*/) const { return true; }
};

/// Called when the pointer moves onto the object or onto one below it in the scene. If objects are nested,
/// all of them are entered. A finger only counts while it touches the screen.
class IPointerEnter {
public:
    virtual ~IPointerEnter() = default;
    virtual void OnPointerEnter(PointerEvent& event) = 0;
};

class IPointerExit {
public:
    virtual ~IPointerExit() = default;
    virtual void OnPointerExit(PointerEvent& event) = 0;
};

/// Makes an object draggable. The rest of the drag goes to the IDrag and IEndDrag handlers of the same
/// object.
class IBeginDrag {
public:
    virtual ~IBeginDrag() = default;
    virtual void OnBeginDrag(PointerEvent& event) = 0;

    /// Called when the object or one below it in the scene is pressed. Returning true keeps the press from
    /// the IPointerDown and IPointerClick handlers, for example when it only stops a scrolling list. A drag
    /// may still follow.
    virtual bool CatchesPress(const PointerEvent& /*event*/) { return false; }
    /// Whether the object accepts a drag in the direction of `event.delta`. The press doesn't turn into a
    /// drag until an object accepts it.
    virtual bool WantsDrag(const PointerEvent& /*event*/) const { return true; }
};

class IDrag {
public:
    virtual ~IDrag() = default;
    virtual void OnDrag(PointerEvent& event) = 0;
};

class IEndDrag {
public:
    virtual ~IEndDrag() = default;
    virtual void OnEndDrag(PointerEvent& event) = 0;
};

/// Handles the mouse wheel. If no handler sets `isUsed`, the event goes on to the next ancestor that handles
/// it.
class IScroll {
public:
    virtual ~IScroll() = default;
    virtual void OnScroll(PointerEvent& event) = 0;
};

/// Called when the object is selected to receive keys and typed text, and when it is deselected. OnDeselect
/// isn't called if the object is deselected because it has become inactive.
class ISelect {
public:
    virtual ~ISelect() = default;
    virtual void OnSelect() = 0;
    virtual void OnDeselect() = 0;
};

/// Receives pressed keys and typed text while the object is selected.
class IKeyInput {
public:
    virtual ~IKeyInput() = default;
    /// Returns whether the key was used. If so, EventSystem::WentDown doesn't report it.
    virtual bool OnKeyInput(const InputEvent& event) = 0;
};

}  // namespace engine
