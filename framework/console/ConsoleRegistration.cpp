/*
 * Hands the console's component types to the registry in one call; a new component has to be added
 * to this list.
 */
#include "framework/console/ConsoleRegistration.h"

#include "engine/data/TypeRegistry.h"
#include "framework/console/ConsoleConnector.h"
#include "framework/console/ConsoleKeys.h"
#include "framework/console/ConsoleTextSlot.h"
#include "framework/console/Launcher.h"

namespace framework {

void RegisterConsole(engine::TypeRegistry& types) {
    types.Add<ConsoleBehaviour, ConsoleConnector, ConsoleKeys, ConsoleTextSlot, Launcher>();
}

}  // namespace framework
