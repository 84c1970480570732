/*
 * Small helpers for scene objects that accept missing references.
 */
#include "framework/core/GameObjectExtensions.h"

namespace framework::GameObjectExtensions {

std::string GetHierarchy(const engine::Ref<const engine::Object>& target) {
    return target ? target->Path() : std::string();
}

bool ChangeActive(const engine::Ref<engine::Node>& go, bool activate) {
    // An unchanged flag is left alone, so `SetActive` runs only for real changes.
    if (!go || go->IsActiveSelf() == activate) return false;
    go->SetActive(activate);
    return true;
}

}  // namespace framework::GameObjectExtensions
