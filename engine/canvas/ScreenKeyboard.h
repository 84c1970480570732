#pragma once

#include "engine/core/Math.h"
#include "engine/core/Signal.h"

namespace engine {

/// The on-screen keyboard of a phone. Text typed on it arrives like any other typed text.
class ScreenKeyboard {
public:
    virtual ~ScreenKeyboard() = default;

    /// Shows the keyboard so that it doesn't cover `area`, which is in pixels from the screen's lower-left
    /// corner. Some systems show the text in a separate line above the keyboard; `hidesTextLine` hides that
    /// line.
    virtual void Show(const Rect& area, bool hidesTextLine) = 0;
    /// Hides the keyboard later in this frame or in the next one, unless Show is called again before then.
    virtual void Hide() = 0;
    /// Can become false at any time, since the player can close the keyboard too.
    virtual bool IsShown() const = 0;
    /// The height that the keyboard covers at the bottom of the screen, in pixels. 0 while it is hidden.
    virtual float CoveredHeight() const = 0;

    /// Raised with true when the keyboard is shown and with false when it is hidden.
    Signal<bool>& ShownChanged() { return _shownChanged; }

private:
    Signal<bool> _shownChanged;
};

}  // namespace engine
