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

/// Lets templates use the console and what else is only for developers. Nothing else leads there, so that
/// builds without developer tools don't contain any of it.
void RegisterDevelopers([[maybe_unused]] engine::TypeRegistry& types) {
#if DEVELOPER_TOOLS
    framework::RegisterConsole(types);
    types.Add<DevSceneLoader, GameConsoleConnector, HeroesRenderTest, ServerLabel>();
#endif
}

}  // namespace client
