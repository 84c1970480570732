#include "framework/core/PersistentDataPathProvider.h"

#include "engine/core/Engine.h"

namespace framework {

PersistentDataPathProvider::PersistentDataPathProvider()
    : _cachedPath(engine::Engine::Current().Config().dataFolder.string()) {}

}  // namespace framework
