/*
 * Finds registered classes by name or by object, and components by walking up the node tree.
 */
#include "engine/data/TypeRegistry.h"

#include <stdexcept>

#include "engine/core/Node.h"

namespace engine {

Component* FindAbove(Node* node, const ComponentType& type) {
    // Starts with the node itself, so a component there wins over one on a parent. A null node
    // gives null.
    for (; node; node = node->Parent())
        for (const auto& component : node->Components())
            if (!component->IsDestroyed() && type.matches(*component)) return component.get();
    return nullptr;
}

const ComponentType* TypeRegistry::Find(std::string_view name) const {
    const auto type = _byName.find(name);
    return type == _byName.end() ? nullptr : type->second;
}

const ComponentType* TypeRegistry::Of(const Component& component) const {
    // typeid gives the object's dynamic class, so an unregistered subclass of a registered class
    // isn't found.
    const auto type = _types.find(typeid(component));
    return type == _types.end() ? nullptr : &type->second;
}

const AssetKind* TypeRegistry::FindAsset(std::string_view name) const {
    const auto kind = _assets.find(name);
    return kind == _assets.end() ? nullptr : &kind->second;
}

void TypeRegistry::Add(const std::type_info& type, ComponentType description) {
    // The name map holds a view of the stored name and a pointer to the stored description. Both
    // stay valid because an unordered_map doesn't move its elements when it grows.
    const auto [place, isNew] = _types.emplace(type, std::move(description));
    if (!isNew || !_byName.emplace(place->second.name, &place->second).second)
        throw std::logic_error("component " + place->second.name + " is registered twice");
}

}  // namespace engine
