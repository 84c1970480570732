/*
 * Gives a console's shell the game's commands by passing it to the commands creator, together with
 * the gameplay object and DeveloperCommands. Without gameplay, it logs an error and the shell gets
 * no commands from here.
 */
#include "client/developers/GameConsoleConnector.h"

#include "client/core/GameServices.h"
#include "client/developers/DeveloperCommands.h"
#include "framework/core/Logger.h"
#include "game/console/CommandsCreator.h"

namespace client {

void GameConsoleConnector::Describe(engine::Descriptor<GameConsoleConnector>& d) {
    d.Methods<&GameConsoleConnector::SetupCommands>();
}

void GameConsoleConnector::SetupCommands(const std::shared_ptr<framework::Console>& console) {
    game::Gameplay* const game = GameServices::Gameplay();
    if (!game) return framework::Services::Log()->Error("Gameplay is null");
    game::CommandsCreator::Create(*game, console->Shell(), DeveloperCommands);
}

}  // namespace client
