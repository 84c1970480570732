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

/// Passes the player's input on to objects in the scene. PointerEvents.h explains which object receives which
/// event.
///
/// Works in the engine's input phase, and must live as long as the engine runs frames. Create it after the
/// CanvasStage.
class EventSystem {
public:
    explicit EventSystem(Engine& engine);
    ~EventSystem();
    EventSystem(const EventSystem&) = delete;
    EventSystem& operator=(const EventSystem&) = delete;

    /// The object that receives keys and typed text, or null.
    Node* Selected() const { return _selected.Get(); }
    /// Null deselects the current object. Ignored while handlers are being notified of another change.
    void Select(Node* node);

    /// For fingers, the left button counts as held while at least one touches the screen, and the right
    /// button while at least two do.
    bool IsHeld(PointerButton button) const { return _isHeld[Index(button)]; }
    /// Whether the button was pressed in this frame.
    bool WentDown(PointerButton button) const { return _wentDown[Index(button)]; }
    /// The latest position of the mouse or the first finger.
    Vec2 PointerPosition() const { return _position; }
    /// Whether the key was pressed in this frame and the selected object didn't use it.
    bool WentDown(Key key) const { return std::ranges::find(_keys, key) != _keys.end(); }
    /// The last press of the back key.
    const Tap& BackKey() const { return _backKey; }

    /// Call this when a field keeps text that the input method hasn't finished. If the input method still
    /// delivers the text, it isn't entered again.
    void KeepUnfinishedText();

    /// Whether a tap at this point would now be ignored because it seems to be meant for something else.
    bool WouldDropTap(Vec2 screenPoint) const;
    /// Raised for each tap on an object that handles taps, before OnPointerClick is called. Includes objects
    /// that aren't interactable, but not taps that `IPointerClick::Takes` rejects.
    Signal<Node&>& Tapped() { return _tapped; }

    /// How far a press may move, in pixels, before it becomes a drag. The distance scales with the user
    /// interface.
    float DragThreshold() const;

private:
    struct Pointer {
        PointerEvent event;
        bool isDown = false;
        Ref<Node> clicked;
        PointerTrack track;
        /// The start of the movement that may become a drag.
        Vec2 dragStart;
        /// The object under the pointer and all objects above it in the scene, the innermost first.
        std::vector<Ref<Node>> over;
    };

    static std::size_t Index(PointerButton button) { return static_cast<std::size_t>(button); }

    void Update();
    void Handle(const InputEvent& event);
    void UpdateButtons(const InputEvent& event);
    void Scroll(const InputEvent& event);
    void OnKey(const InputEvent& event);
    bool WasTextKept(const InputEvent& event);

    Pointer* FindPointer(const InputEvent& event);
    Pointer& PointerOf(const InputEvent& event);
    void Press(Pointer& pointer);
    void Move(Pointer& pointer, Vec2 position);
    void BeginDrag(Pointer& pointer);
    void Release(Pointer& pointer);
    void ReleaseAll();
    /// Clears the references to pressed and dragged objects that are no longer active.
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
    /// Text that has been kept already, but may still be delivered by the input method.
    std::string _keptText;
    TapRuns _tapRuns;
    TapRuns _backKeyRuns;
    Tap _backKey;
    /// The version of the scene for which the objects under the pointers were last updated.
    std::uint64_t _sceneVersion = 0;
};

}  // namespace engine
