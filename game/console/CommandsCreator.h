#pragma once

#include <functional>

#include "framework/console/IShell.h"

namespace game {

class Gameplay;

/// Adds commands to a console: those of the game and the client, one for each request, and those of the
/// server.
namespace CommandsCreator {

using FindCommands = std::function<std::vector<framework::CommandPtr>()>;

/// `clientCommands` is called on another thread. The server's commands are added after the login, once the
/// server has described them. The shell may be destroyed at any time.
void Create(Gameplay& gameplay, const std::shared_ptr<framework::IShell>& shell, FindCommands clientCommands);

/// `help` is a JSON object with a member for each command, such as {"setgems": {"desc": "...", "args": ["how
/// many"]}}.
void AddServerCommands(Gameplay& gameplay, framework::IShell* shell, const std::string& help);

}  // namespace CommandsCreator
}  // namespace game
