#pragma once

#include <string>

#include "engine/core/Node.h"
#include "engine/core/Ref.h"

namespace framework::GameObjectExtensions {

/// Returns an object's path in the scene, such as Canvas.Panel.Button. Empty if the object is missing.
std::string GetHierarchy(const engine::Ref<const engine::Object>& target);

/// Sets the node's own active flag and returns whether that has changed it. Does nothing if the node is
/// missing.
bool ChangeActive(const engine::Ref<engine::Node>& go, bool activate);

}  // namespace framework::GameObjectExtensions
