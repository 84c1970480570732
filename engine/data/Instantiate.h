#pragma once

#include <concepts>
#include <memory>

#include "engine/core/Node.h"
#include "engine/data/Template.h"
#include "engine/data/TypeRegistry.h"

namespace engine {

/// Copies a node with all below it, by the described fields of its components. References and wired calls
/// that lead to a part of the tree lead to that part's copy, all others where they did. The copy sleeps.
std::unique_ptr<Node> CopyNode(const Node& original, const TypeRegistry& types);

/// Copies a template or any node and adds the copy below the parent, or at the top of the scene. It keeps its
/// place under the parent or its place in the scene.
Node& Instantiate(const Node& original, Node* parent = nullptr, bool keepWorldPlace = false);
inline Node& Instantiate(const Template& original, Node* parent = nullptr, bool keepWorldPlace = false) {
    return Instantiate(original.Root(), parent, keepWorldPlace);
}

/// Copies the component's whole node and answers the component's copy.
Component& InstantiateOwner(const Component& original, Node* parent, bool keepWorldPlace);
template <std::derived_from<Component> T>
T& Instantiate(const T& original, Node* parent = nullptr, bool keepWorldPlace = false) {
    return static_cast<T&>(InstantiateOwner(original, parent, keepWorldPlace));
}

}  // namespace engine
