#pragma once

#include "framework/console/Command.h"

namespace game {

/// One for each request that the server knows, such as "m.open_chest" for the OpenChestMessage.
std::vector<framework::CommandPtr> RequestCommands();

}  // namespace game
