#pragma once

#include <optional>

#include "framework/console/ConsoleBehaviour.h"
#include "framework/console/ConsoleOutput.h"

namespace framework {

/// Notifies the game of a new console, so that it can add its commands.
using ConsoleCreatedEvent = engine::Event<std::shared_ptr<Console>>;

/// Creates a `Console` and connects it to the window in which developers type.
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
