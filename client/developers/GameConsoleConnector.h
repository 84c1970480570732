#pragma once

#include "framework/console/ConsoleConnector.h"

namespace client {

/// Gives a new console the game's commands.
class GameConsoleConnector final : public engine::Component {
public:
    static void Describe(engine::Descriptor<GameConsoleConnector>& d);

    void SetupCommands(const std::shared_ptr<framework::Console>& console);
};

}  // namespace client
