#pragma once

#include "framework/console/Command.h"

namespace game {

/// One command for each request in the table of requests, such as "m.open_chest" for `OpenChestMessage`.
std::vector<framework::CommandPtr> RequestCommands();

}  // namespace game
