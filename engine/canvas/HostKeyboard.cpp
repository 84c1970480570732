#include "engine/canvas/HostKeyboard.h"

#include "engine/core/Engine.h"
#include "engine/render/Display.h"

namespace engine {

HostKeyboard::HostKeyboard(Engine& engine) : _engine(engine), _display(engine.Get<Display>()) {
    engine.Provide<ScreenKeyboard>(*this);
    engine.Provide(*this);
    engine.AddStep(Phase::Input, [this] {
        if (!_isWanted) Close();
    });
}

HostKeyboard::~HostKeyboard() {
    _engine.Withdraw<ScreenKeyboard>();
    _engine.Withdraw<HostKeyboard>();
}

void HostKeyboard::Show(const Rect& area, bool /*hidesTextLine*/) {
    _display.StartTextInput(area);
    _isWanted = true;
    if (std::exchange(_isShown, true)) return;
    ShownChanged().Raise(true);
}

void HostKeyboard::Close() {
    _isWanted = false;
    // The input step comes here whenever the keyboard isn't wanted, so repeated calls must do
    // nothing.
    if (!std::exchange(_isShown, false)) return;
    _display.StopTextInput();
    ShownChanged().Raise(false);
}

}  // namespace engine
