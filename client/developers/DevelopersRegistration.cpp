#include "client/developers/DevelopersRegistration.h"

#include "client/developers/DevSceneLoader.h"
#include "client/developers/GameConsoleConnector.h"
#include "client/developers/RemoteInspectorInitializer.h"
#include "client/developers/ServerLabel.h"
#include "engine/data/TypeRegistry.h"
#include "framework/console/ConsoleRegistration.h"

namespace client {

void RegisterDevelopers(engine::TypeRegistry& types) {
    framework::RegisterConsole(types);
    types.Add<DevSceneLoader, GameConsoleConnector, RemoteInspectorInitializer, ServerLabel>();
}

}  // namespace client
