#pragma once

#include <map>
#include <memory>

#include "framework/core/ILogger.h"
#include "framework/ui/IPrefabPool.h"

namespace framework {

/// Has one pool for each template. It must outlive them.
class PrefabsPools final : public IPrefabPoolDestroyer {
public:
    /// Without a logger the pools are silent too.
    explicit PrefabsPools(ILogger* logger)
        : _logger(logger ? logger->GetWrapper("PREFABS_POOLS") : nullptr) {}

    /// Where the template has a pool already, answers that one. Null without a template.
    std::shared_ptr<IPrefabPool> InstantiatePool(const engine::Node* prefab, engine::Node* poolParent,
                                                 const std::string& name);
    /// Forgets a pool. Pools call it when they end.
    void DestroyPool(int id) override { _pools.erase(id); }

private:
    std::unique_ptr<ILogger> _logger;
    std::map<int, std::shared_ptr<IPrefabPool>> _pools;
};

}  // namespace framework
