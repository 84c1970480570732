/*
 * Multiplies the alphas of the enabled canvas groups from the node upwards: 0.5 below 0.5 gives
 * 0.25.
 */
#include "engine/canvas/WorldRoot.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/core/Node.h"

namespace engine {

float WorldRoot::Alpha() const {
    float alpha = 1;
    for (const Node* node = &Owner(); node; node = node->Parent()) {
        const auto* const group = node->Get<CanvasGroup>();
        // A disabled group can't shut out its parents either.
        if (!group || !group->IsEnabled()) continue;
        alpha *= group->Alpha();
        if (group->IgnoresParentGroups()) break;
    }
    return alpha;
}

}  // namespace engine
