#pragma once

#include "framework/core/IPersistentDataPathProvider.h"

namespace framework {

/// Provides the engine's data folder. Create it on the main thread, where it reads the path once.
class PersistentDataPathProvider final : public IPersistentDataPathProvider {
public:
    PersistentDataPathProvider();

    std::string GetPersistentDataPath() const override { return _cachedPath; }

private:
    const std::string _cachedPath;
};

}  // namespace framework
