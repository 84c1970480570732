#pragma once

#include <functional>

#include "framework/console/IShell.h"

namespace game {

class Gameplay;

/// Fills a console with commands: the game's own, one for each request, and those of the server.
namespace CommandsCreator {

using FindCommands = std::function<std::vector<framework::CommandPtr>()>;

/// The client's own are looked for on another thread. The server's follow when it has described them, after
/// the login. The shell may end at any time.
void Create(Gameplay& gameplay, const std::shared_ptr<framework::IShell>& shell, FindCommands clientCommands);

/// `help` has a JSON member for each, such as {"setgems": {"desc": "...", "args": ["how many"]}}.
void AddServerCommands(Gameplay& gameplay, framework::IShell* shell, const std::string& help);

}  // namespace CommandsCreator
}  // namespace game
