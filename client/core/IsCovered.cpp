/*
 * Treats a panel as covered while any panel is loading, or when the stack's top is a different
 * one.
 */
#include "client/core/IsCovered.h"

#include "client/core/PanelsManager.h"

namespace client {

bool IsCovered(PanelType panel) {
    const auto* const manager = GameServices::GetService<PanelsManager>();
    if (!manager) return false;
    const std::vector<PanelType> open = manager->BackStack();
    return manager->IsLoadingPanel() || (!open.empty() && open.back() != panel);
}

}  // namespace client
