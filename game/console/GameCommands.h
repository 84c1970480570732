#pragma once

#include "framework/console/Command.h"

namespace game {

/// What developers can do to the game's core.
std::vector<framework::CommandPtr> GameCommands();

}  // namespace game
