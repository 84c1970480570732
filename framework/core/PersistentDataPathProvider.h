#pragma once

#include "framework/core/IPersistentDataPathProvider.h"

namespace framework {

/// Answers the engine's data folder, asked for once on the main thread.
class PersistentDataPathProvider final : public IPersistentDataPathProvider {
public:
    PersistentDataPathProvider();

    std::string GetPersistentDataPath() const override { return _cachedPath; }

private:
    const std::string _cachedPath;
};

}  // namespace framework
