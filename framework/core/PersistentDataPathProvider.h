#pragma once

#include "framework/core/IPersistentDataPathProvider.h"

namespace framework {

/// Provides the engine's data folder. The constructor reads the path and must run on the main thread.
class PersistentDataPathProvider final : public IPersistentDataPathProvider {
public:
    PersistentDataPathProvider();

    std::string GetPersistentDataPath() const override { return _cachedPath; }

private:
    const std::string _cachedPath;
};

}  // namespace framework
