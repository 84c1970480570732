#pragma once

#include <string>

#include "engine/core/Math.h"

namespace engine {

enum class InputKind {
    PointerDown,
    PointerMove,
    PointerUp,
    Wheel,
    KeyDown,
    KeyUp,
    Text,
    TextEditing,
    Resized,
    FocusGained,
    FocusLost,
    Paused,
    Resumed,
    Quit
};

/// Keys that have a function other than typing text. A phone's back button is reported as Escape.
enum class Key {
    None,
    Escape,
    Return,
    Tab,
    Backspace,
    Delete,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    PageUp,
    PageDown,
    A,
    C,
    V,
    X,
    /// The key that types `.
    Backquote
};

enum class PointerButton { Left, Right, Middle };

/// An action of the player or an event from the system. Only the fields that its kind needs are set.
struct InputEvent {
    InputKind kind = InputKind::PointerMove;
    /// The time from the event to the frame that processes it.
    double secondsAgo = 0;

    /// 0 for the mouse; fingers are counted from 1.
    int pointer = 0;
    PointerButton button = PointerButton::Left;
    /// In pixels from the lower-left corner of the screen. Set for pointer and wheel events.
    Vec2 position;
    /// In notches of the wheel. Up and right are positive.
    Vec2 wheel;

    Key key = Key::None;
    bool isRepeat = false;
    bool shift = false;
    /// Whether Control is pressed, or the Command key that replaces it on some systems.
    bool control = false;

    /// The typed text, or the text that an input method hasn't finished yet.
    std::string text;
    /// The position of the caret in unfinished text, in characters.
    int caret = 0;
};

}  // namespace engine
