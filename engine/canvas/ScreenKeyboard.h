#pragma once

#include "engine/core/Math.h"
#include "engine/core/Signal.h"

namespace engine {

/// The keyboard that a phone opens on its screen. What is typed on it arrives like any other typed text.
class ScreenKeyboard {
public:
    virtual ~ScreenKeyboard() = default;

    /// Keeps clear of the given area, in pixels from the screen's lower-left corner. Some systems show the
    /// text in a line of their own above the keyboard, which can be hidden.
    virtual void Show(const Rect& area, bool hidesTextLine) = 0;
    /// Takes effect in the next frame, and not at all when somebody else asks for the keyboard before.
    virtual void Hide() = 0;
    /// The player can close it too.
    virtual bool IsShown() const = 0;
    /// How much of the screen it covers from below, in pixels; 0 while hidden.
    virtual float CoveredHeight() const = 0;

    /// Raised with true when it is shown and with false when it is hidden.
    Signal<bool>& ShownChanged() { return _shownChanged; }

private:
    Signal<bool> _shownChanged;
};

}  // namespace engine
