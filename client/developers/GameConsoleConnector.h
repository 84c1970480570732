#pragma once

#include "framework/console/ConsoleConnector.h"

namespace client {

/// Adds the game's commands to a new console.
class GameConsoleConnector final : public engine::Component {
public:
    static void Describe(engine::Descriptor<GameConsoleConnector>& d);

    void SetupCommands(const std::shared_ptr<framework::Console>& console);
};

}  // namespace client
