#pragma once

#include "framework/console/ConsoleBehaviour.h"

namespace framework {

/// Stands on the console's input field. With a keyboard, Tab completes a name, the arrows walk through the
/// history, and the key that opens the console also closes it.
class ConsoleKeys final : public engine::Component, public engine::IKeyInput {
public:
    static void Describe(engine::Descriptor<ConsoleKeys>& d);

    bool OnKeyInput(const engine::InputEvent& event) override;

private:
    engine::Ref<ConsoleBehaviour> _console;
};

}  // namespace framework
