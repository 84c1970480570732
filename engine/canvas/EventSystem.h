#pragma once

#include <algorithm>
#include <array>
#include <vector>

#include "engine/canvas/PointerEvents.h"
#include "engine/canvas/PointerTrack.h"
#include "engine/canvas/TapRuns.h"
#include "engine/core/Signal.h"

namespace engine {

class Display;
class Engine;

/// Leads what the player does to the objects concerned. PointerEvents.h says who is told of what.
///
/// It works in the engine's input phase and must live as long as the engine's frames. To be made after the
/// CanvasStage.
class EventSystem {
public:
    explicit EventSystem(Engine& engine);
    ~EventSystem();
    EventSystem(const EventSystem&) = delete;
    EventSystem& operator=(const EventSystem&) = delete;

    /// The object that keys and text go to, or null.
    Node* Selected() const { return _selected.Get(); }
    /// Null selects nothing. Ignored while another change is being told.
    void Select(Node* node);

    /// A first finger counts as the left button, a second one as the right.
    bool IsHeld(PointerButton button) const { return _isHeld[Index(button)]; }
    /// Whether it went down in this frame.
    bool WentDown(PointerButton button) const { return _wentDown[Index(button)]; }
    /// Where the mouse or the first finger is, or was last.
    Vec2 PointerPosition() const { return _position; }
    /// Whether the key went down in this frame and the selected object had no use for it.
    bool WentDown(Key key) const { return std::ranges::find(_keys, key) != _keys.end(); }
    /// The last press of the back key.
    const Tap& BackKey() const { return _backKey; }

    /// Called by who keeps text that an input method hasn't finished, so that it doesn't come once more.
    void TakeUnfinishedText();

    /// Whether a tap at this point would now be dropped as one that is meant for something else.
    bool WouldDropTap(Vec2 screenPoint) const;
    /// Raised at each tap on an object that takes taps, before the object is told.
    Signal<Node&>& Tapped() { return _tapped; }

    /// How far a press may wander, in pixels, and still be a tap. About the same on every screen when
    /// measured with a ruler.
    float DragThreshold() const;

private:
    struct Pointer {
        PointerEvent event;
        bool isDown = false;
        Ref<Node> clicked;
        PointerTrack track;
        /// Where the way begins that may become a drag.
        Vec2 dragStart;
        /// The objects it is on, the innermost first.
        std::vector<Ref<Node>> over;
    };

    static std::size_t Index(PointerButton button) { return static_cast<std::size_t>(button); }

    void Update();
    void Handle(const InputEvent& event);
    void UpdateButtons(const InputEvent& event);
    void Scroll(const InputEvent& event);
    void OnKey(const InputEvent& event);
    bool WasTaken(const InputEvent& event);

    Pointer* FindPointer(const InputEvent& event);
    Pointer& PointerOf(const InputEvent& event);
    void Press(Pointer& pointer);
    void Move(Pointer& pointer, Vec2 position);
    void BeginDrag(Pointer& pointer);
    void Release(Pointer& pointer);
    void ReleaseAll();
    /// Forgets what has been switched off under the pointer.
    void DropLost(Pointer& pointer) const;

    double Now() const;
    double TimeOf(const InputEvent& event) const { return Now() - event.secondsAgo; }
    Node* HitFor(const Pointer& pointer) const;
    void UpdateOver(Pointer& pointer, Node* hit);

    Engine& _engine;
    Display& _display;

    Ref<Node> _selected;
    bool _isChangingSelection = false;

    Signal<Node&> _tapped;
    std::vector<Pointer> _pointers;
    std::array<bool, 3> _isHeld{};
    std::array<bool, 3> _wentDown{};
    int _fingers = 0;
    int _firstFinger = 0;
    Vec2 _position;
    std::vector<Key> _keys;
    std::string _unfinishedText;
    /// What may still come once more.
    std::string _takenText;
    TapRuns _tapRuns;
    TapRuns _backKeyRuns;
    Tap _backKey;
    /// What had moved or changed in the scene when it was last looked at.
    std::uint64_t _sceneVersion = 0;
};

}  // namespace engine
