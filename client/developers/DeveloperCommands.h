#pragma once

#include "framework/console/Command.h"

/// Console commands for developers. Each group has its own source file. Commands have no effect if they need
/// a service or a component that is missing.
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

/// The commands of all groups.
Commands DeveloperCommands();

}  // namespace client
