/*
 * Declares the default manager and the free functions through which callers reach whichever
 * manager is in use. Each free function asks GetInstance again, so a manager registered later
 * takes effect with the next call.
 */
#pragma once

#include "framework/ui/IResourceManager.h"

namespace framework {

/// The default resource manager, used unless another one is registered.
class ResourceManagerInstance final : public IResourceManager {
public:
    WeakEvent<std::string>& BeforeInstantiate() override { return _beforeInstantiate; }
    WeakEvent<std::string>& AfterInstantiate() override { return _afterInstantiate; }

    engine::Node& Instantiate(const engine::Node& source, engine::Node* parent,
                              bool worldPositionStays) override;
    engine::Component& Instantiate(const engine::Component& source, engine::Node* parent,
                                   bool worldPositionStays) override;
    void Destroy(engine::Node& source) override;
    void Destroy(engine::Component& source) override;

private:
    // Both events carry the name of the source, not that of the copy.
    WeakEvent<std::string> _beforeInstantiate;
    WeakEvent<std::string> _afterInstantiate;
};

/// Access to the registered resource manager. Use these functions to create and destroy copies of templates.
namespace ResourceManager {

// Before the services are initialised, this returns a separate fallback object. Listeners added to
// its events are not carried over to the manager used later.
IResourceManager& GetInstance();

inline engine::Node& Instantiate(const engine::Node& source, engine::Node* parent = nullptr,
                                 bool worldPositionStays = false) {
    return GetInstance().Instantiate(source, parent, worldPositionStays);
}
template <std::derived_from<engine::Component> T>
T& Instantiate(const T& source, engine::Node* parent = nullptr, bool worldPositionStays = false) {
    // Converting to the base class selects the component overload. The cast back relies on the
    // manager returning a component of the source's own type.
    const engine::Component& original = source;
    return static_cast<T&>(GetInstance().Instantiate(original, parent, worldPositionStays));
}
inline void Destroy(engine::Node& source) {
    GetInstance().Destroy(source);
}
inline void Destroy(engine::Component& source) {
    GetInstance().Destroy(source);
}

}  // namespace ResourceManager
}  // namespace framework
