#pragma once

#include "engine/canvas/ScreenKeyboard.h"

namespace engine {

class Display;
class Engine;

/// Takes the on-screen keyboard's place where there are real keys: typed text arrives while it is shown, and
/// it covers as much of the screen as it is told to.
class HostKeyboard : public ScreenKeyboard {
public:
    /// To be made after the display.
    explicit HostKeyboard(Engine& engine);
    ~HostKeyboard() override;

    void Show(const Rect& area, bool hidesTextLine) override;
    void Hide() override { _isWanted = false; }
    bool IsShown() const override { return _isShown; }
    float CoveredHeight() const override { return _isShown ? _height : 0; }

    /// The height that it has while it is shown.
    void SetHeight(float pixels) { _height = pixels; }
    /// Hides it at once, as players do with the system's own button.
    void Close();

private:
    Engine& _engine;
    Display& _display;
    float _height = 0;
    bool _isWanted = false;
    bool _isShown = false;
};

}  // namespace engine
