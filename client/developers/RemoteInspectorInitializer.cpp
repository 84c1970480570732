/*
 * Creates a node from the prefab and keeps it in `_initialized`, which makes a further call log a
 * warning instead of creating a second one.
 */
#include "client/developers/RemoteInspectorInitializer.h"

#include "engine/data/Instantiate.h"
#include "framework/core/Logger.h"
#include "framework/core/Services.h"

namespace client {

void RemoteInspectorInitializer::Initialize() {
    framework::Logger& log = *framework::Services::Log();
    if (_initialized) return log.Warning("already initialized");
    if (!_prefab) return log.Warning("prefab to initialize is null");
    _initialized = &engine::Instantiate(*_prefab);
}

}  // namespace client
