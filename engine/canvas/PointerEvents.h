#pragma once

#include "engine/canvas/Tap.h"
#include "engine/core/Node.h"
#include "engine/core/Ref.h"
#include "engine/render/InputEvent.h"

namespace engine {

/// One pointer's doing, handed to every component that is told of it. Points are screen pixels from the lower
/// left corner. Of a mouse's buttons only the left one presses anything.
struct PointerEvent {
    /// The mouse is 0, fingers count from 1.
    int pointer = 0;
    Vec2 position;
    /// The movement that caused this event. A drag begins with the whole way that has made it one.
    Vec2 delta;
    /// In pixels a second, when it lets go.
    Vec2 velocity;
    Vec2 pressPosition;
    /// The press, among those before it.
    Tap tap;
    /// Notches of the wheel: up and right are positive.
    Vec2 scroll;
    /// The topmost object under the pointer when it went down, and the one whose component took the press.
    Ref<Node> hit;
    Ref<Node> pressed;
    /// The object that is told of the drag.
    Ref<Node> dragged;
    bool isDragging = false;
    /// For handlers that share an object to agree on who acts; cleared before each event.
    bool isUsed = false;
};

/// A pointer event goes to the topmost object hit or else to the nearest above it that has a handler of this
/// kind, and there to every such handler. Up goes to the object that got Down, wherever the pointer is by
/// then, and comes early when the press turns into a drag of another object.
class IPointerDown {
public:
    virtual ~IPointerDown() = default;
    virtual void OnPointerDown(PointerEvent& event) = 0;
};

class IPointerUp {
public:
    virtual ~IPointerUp() = default;
    virtual void OnPointerUp(PointerEvent& event) = 0;
};

/// Down and up on the same object, with no drag between.
class IPointerClick {
public:
    virtual ~IPointerClick() = default;
    virtual void OnPointerClick(PointerEvent& event) = 0;

    /// False for one that was meant for something else. Nobody hears of it then.
    virtual bool Takes(const Tap& /*tap*/) const { return true; }
};

/// Told when the pointer comes onto the object or onto what is below it in the scene: of nested objects all
/// are entered. A finger is only there while it touches the screen.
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

/// What can be dragged. Its object's IDrag and IEndDrag are told of the rest.
class IBeginDrag {
public:
    virtual ~IBeginDrag() = default;
    virtual void OnBeginDrag(PointerEvent& event) = 0;

    /// A press on the object or on what is below it, before anyone else is told. True keeps it from them, as
    /// a list does that is touched while it rolls; a drag may still follow.
    virtual bool CatchesPress(const PointerEvent& /*event*/) { return false; }
    /// Whether a movement in this direction is meant for it. While nobody wants it, the press stays a press.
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

/// The wheel. Who has no use for it leaves the event unused, and the next above is told.
class IScroll {
public:
    virtual ~IScroll() = default;
    virtual void OnScroll(PointerEvent& event) = 0;
};

/// Told when its object becomes the one that keys and text go to, or no longer is.
class ISelect {
public:
    virtual ~ISelect() = default;
    virtual void OnSelect() = 0;
    virtual void OnDeselect() = 0;
};

/// Gets pressed keys and typed text while its object is selected.
class IKeyInput {
public:
    virtual ~IKeyInput() = default;
    /// True when it has used the key, which then counts for nobody else.
    virtual bool OnKeyInput(const InputEvent& event) = 0;
};

}  // namespace engine
