/*
 * Creates and destroys nodes and components, raising an event with the source's name before and
 * after each instantiation. GetInstance picks the manager that does so: a local static one until
 * the services are initialised, then the registered one, or a default that it registers itself.
 */
#include "framework/ui/ResourceManager.h"

#include "engine/data/Instantiate.h"
#include "framework/core/FindService.h"
#include "framework/core/ServiceLocator.h"

namespace framework {

engine::Node& ResourceManagerInstance::Instantiate(const engine::Node& source, engine::Node* parent,
                                                   bool worldPositionStays) {
    // Keeps its own copy of the name, so both events carry the same one even if a listener renames
    // the source.
    const std::string name = source.Name();
    _beforeInstantiate.Raise(name);
    engine::Node& copy = engine::Instantiate(source, parent, worldPositionStays);
    _afterInstantiate.Raise(name);
    return copy;
}

engine::Component& ResourceManagerInstance::Instantiate(const engine::Component& source, engine::Node* parent,
                                                        bool worldPositionStays) {
    const std::string name = source.Owner().Name();
    _beforeInstantiate.Raise(name);
    engine::Component& copy = engine::InstantiateOwner(source, parent, worldPositionStays);
    _afterInstantiate.Raise(name);
    return copy;
}

void ResourceManagerInstance::Destroy(engine::Node& source) {
    engine::Destroy(source);
}

void ResourceManagerInstance::Destroy(engine::Component& source) {
    engine::Destroy(source);
}

IResourceManager& ResourceManager::GetInstance() {
    if (!Services::Initialized()) {
        static ResourceManagerInstance withoutServices;
        return withoutServices;
    }
    if (auto* const registered = FindService<IResourceManager>()) return *registered;
    auto created = std::make_shared<ResourceManagerInstance>();
    // Taken before the pointer is moved away, because `created` is empty afterwards.
    IResourceManager& instance = *created;
    Services::Core()->AddService<IResourceManager>(std::move(created));
    return instance;
}

}  // namespace framework
