#pragma once

#include <optional>

#include "framework/console/ConsoleBehaviour.h"
#include "framework/console/ConsoleOutput.h"

namespace framework {

/// Tells the game of a new console, which then adds its commands.
using ConsoleCreatedEvent = engine::Event<std::shared_ptr<Console>>;

/// Makes the console of a window.
class ConsoleConnector final : public engine::Component {
public:
    static void Describe(engine::Descriptor<ConsoleConnector>& d);

private:
    void Awake() override;

    engine::Ref<ConsoleBehaviour> _consoleBehaviour;
    ConsoleCreatedEvent _createdEvent;
    std::optional<ConsoleOutput> _consoleOutput;
    std::shared_ptr<Console> _console;
};

}  // namespace framework
