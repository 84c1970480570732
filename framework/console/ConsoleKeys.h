#pragma once

#include "framework/console/ConsoleBehaviour.h"

namespace framework {

/// Handles the keyboard in the console's input field: Tab completes a name, the up and down arrows move
/// through the history, and Escape or the key that opens the console closes it.
class ConsoleKeys final : public engine::Component, public engine::IKeyInput {
public:
    static void Describe(engine::Descriptor<ConsoleKeys>& d);

    bool OnKeyInput(const engine::InputEvent& event) override;

private:
    engine::Ref<ConsoleBehaviour> _console;
};

}  // namespace framework
