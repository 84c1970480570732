#pragma once

#include <concepts>
#include <memory>

#include "engine/core/Node.h"
#include "engine/data/Template.h"
#include "engine/data/TypeRegistry.h"

namespace engine {

/// Copies a node with everything below it, including the described fields of all components. References and
/// wired calls that lead to objects in the tree lead to their copies instead; all others stay the same. The
/// copy is inactive until it is added to a scene.
std::unique_ptr<Node> CopyNode(const Node& original, const TypeRegistry& types);

/// Copies a template or any node, and adds the copy below `parent` or at the top of the scene. The copy keeps
/// the original's anchored position and its local rotation and scale or, with `keepWorldTransform`, its
/// position, rotation and scale in the scene.
Node& Instantiate(const Node& original, Node* parent = nullptr, bool keepWorldTransform = false);
inline Node& Instantiate(const Template& original, Node* parent = nullptr, bool keepWorldTransform = false) {
    return Instantiate(original.Root(), parent, keepWorldTransform);
}

/// Copies the component's node with everything below it, and returns the copy of the component.
Component& InstantiateOwner(const Component& original, Node* parent, bool keepWorldTransform);
template <std::derived_from<Component> T>
T& Instantiate(const T& original, Node* parent = nullptr, bool keepWorldTransform = false) {
    return static_cast<T&>(InstantiateOwner(original, parent, keepWorldTransform));
}

}  // namespace engine
