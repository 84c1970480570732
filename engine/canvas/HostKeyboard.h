#pragma once

#include "engine/canvas/ScreenKeyboard.h"

namespace engine {

class Display;
class Engine;

/// Stands in for the on-screen keyboard on computers, which have a physical keyboard. Typed text arrives only
/// while the stand-in is shown. It isn't visible, but reports the height from `SetHeight` as covered.
class HostKeyboard : public ScreenKeyboard {
public:
    /// Create it after the display.
    explicit HostKeyboard(Engine& engine);
    ~HostKeyboard() override;

    void Show(const Rect& area, bool hidesTextLine) override;
    void Hide() override { _isWanted = false; }
    bool IsShown() const override { return _isShown; }
    float CoveredHeight() const override { return _isShown ? _height : 0; }

    /// Sets the height that is reported as covered while the keyboard is shown.
    void SetHeight(float pixels) { _height = pixels; }
    /// Hides the keyboard at once, as players can do with the system's own button.
    void Close();

private:
    Engine& _engine;
    Display& _display;
    float _height = 0;
    bool _isWanted = false;
    bool _isShown = false;
};

}  // namespace engine
