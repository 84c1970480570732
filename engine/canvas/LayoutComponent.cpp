/*
 * Watches the node and requests a layout whenever the component is enabled.
 */
#include "engine/canvas/LayoutComponent.h"

#include "engine/core/Node.h"

namespace engine {

void LayoutComponent::OnEnable() {
    Owner().Watch();
    layout::MarkDirty(Owner());
}

}  // namespace engine
