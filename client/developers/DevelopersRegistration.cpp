#include "client/core/Registration.h"

#if DEVELOPER_TOOLS
#include "client/developers/DevSceneLoader.h"
#include "client/developers/GameConsoleConnector.h"
#include "client/developers/HeroesRenderTest.h"
#include "client/developers/ServerLabel.h"
#include "engine/data/TypeRegistry.h"
#include "framework/console/ConsoleRegistration.h"
#endif

namespace client {

/// Registers the console and the other components for developers. No other code refers to them, so builds
/// without developer tools don't contain them.
void RegisterDevelopers([[maybe_unused]] engine::TypeRegistry& types) {
#if DEVELOPER_TOOLS
    framework::RegisterConsole(types);
    types.Add<DevSceneLoader, GameConsoleConnector, HeroesRenderTest, ServerLabel>();
#endif
}

}  // namespace client
