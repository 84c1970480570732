/*
 * Keeps the pools in a map under their template's ID and passes itself to each as the destroyer,
 * through which a pool removes its own entry.
 */
#include "framework/ui/PrefabsPools.h"

#include "framework/ui/PrefabPool.h"

namespace framework {

std::shared_ptr<IPrefabPool> PrefabsPools::InstantiatePool(const engine::Node* prefab,
                                                           engine::Node* poolParent,
                                                           const std::string& name) {
    if (!prefab) return nullptr;
    // Inserts an empty pointer for an unknown ID; the reference lets the code below fill it in
    // place.
    std::shared_ptr<IPrefabPool>& pool = _pools[PrefabPool::GenerateID(prefab)];
    if (pool) {
        if (_logger) _logger->Info("prefabs pool already initialized");
    } else {
        pool = std::make_shared<PrefabPool>(prefab, poolParent, _logger.get(), this, name);
    }
    return pool;
}

}  // namespace framework
