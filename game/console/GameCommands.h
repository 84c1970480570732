#pragma once

#include "framework/console/Command.h"

namespace game {

/// Commands for developers that read and change the game's core, such as its data and its connection.
std::vector<framework::CommandPtr> GameCommands();

}  // namespace game
