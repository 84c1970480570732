#pragma once

#include <string>

#include "engine/core/Node.h"
#include "engine/core/Ref.h"

namespace framework::GameObjectExtensions {

/// Where an object stands in the scene, such as Canvas.Panel.Button; empty text for a missing one.
std::string GetHierarchy(const engine::Ref<const engine::Object>& target);

/// Sets the own active flag only where it differs, and answers whether it did. A missing object stays as it
/// is.
bool ChangeActive(const engine::Ref<engine::Node>& go, bool activate);

}  // namespace framework::GameObjectExtensions
