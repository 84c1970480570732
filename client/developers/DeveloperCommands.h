#pragma once

#include "framework/console/Command.h"

/// What developers can do in the running game. Each group has a file of its own; where a service or an
/// object of the scene is missing, its commands do nothing.
namespace client {

using Commands = std::vector<framework::CommandPtr>;

namespace DevCommands {
Commands All();
}
namespace AssetsCommands {
Commands All();
}
namespace AudioCommands {
Commands All();
}
namespace FacebookCommands {
Commands All();
}
namespace NotificationCommands {
Commands All();
}
namespace SkinsCommands {
Commands All();
}
namespace SocialCommands {
Commands All();
}
namespace StoreCommands {
Commands All();
}
namespace TutorialCommands {
Commands All();
}

/// All of these.
Commands DeveloperCommands();

}  // namespace client
