#pragma once

#include <map>
#include <memory>

#include "framework/core/ILogger.h"
#include "framework/ui/IPrefabPool.h"

namespace framework {

/// Holds one pool for each template. Must outlive the pools.
class PrefabsPools final : public IPrefabPoolDestroyer {
public:
    /// If `logger` is null, the pools don't log anything either.
    explicit PrefabsPools(ILogger* logger)
        : _logger(logger ? logger->GetWrapper("PREFABS_POOLS") : nullptr) {}

    /// Creates a pool for the template, or returns the existing one, which keeps its parent and name. Null if
    /// `prefab` is null.
    std::shared_ptr<IPrefabPool> InstantiatePool(const engine::Node* prefab, engine::Node* poolParent,
                                                 const std::string& name);
    /// Removes a pool from the list. Called by the pool's own `DestroyPool`.
    void DestroyPool(int id) override { _pools.erase(id); }

private:
    std::unique_ptr<ILogger> _logger;
    std::map<int, std::shared_ptr<IPrefabPool>> _pools;
};

}  // namespace framework
