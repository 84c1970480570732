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

/// The keys that mean something besides the text they type. A phone's back key arrives as Escape.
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
    /// The one that types `.
    Backquote
};

enum class PointerButton { Left, Right, Middle };

/// Something the player or the system did. Only the fields that belong to its kind are set.
struct InputEvent {
    InputKind kind = InputKind::PointerMove;
    /// How long before the frame that hears of it.
    double secondsAgo = 0;

    /// The mouse is 0, fingers count from 1.
    int pointer = 0;
    PointerButton button = PointerButton::Left;
    /// In pixels from the lower-left corner of the screen; for pointers and the wheel.
    Vec2 position;
    /// Notches: up and right are positive.
    Vec2 wheel;

    Key key = Key::None;
    bool isRepeat = false;
    bool shift = false;
    /// Control, or the command key where that one does its work.
    bool control = false;

    /// What was typed, or what an input method is still putting together.
    std::string text;
    /// The caret within unfinished text, in characters.
    int caret = 0;
};

}  // namespace engine
