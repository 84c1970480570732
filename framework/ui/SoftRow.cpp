#include "framework/ui/SoftRow.h"

#include "engine/canvas/StackGroup.h"
#include "framework/ui/CloseGap.h"

namespace framework {

void SoftRow::LateUpdate() {
    const auto* const row = Owner().Get<engine::HorizontalGroup>();
    const bool wasSeen = !_partWidths.empty();
    for (int i = 0; i < Owner().ChildCount(); ++i) {
        engine::Node& part = Owner().Child(i);
        if (part.Name() == GAP_NODE) continue;
        const float space = row->Spacing();
        const float width = part.IsActiveSelf() ? part.Size().x + space : 0;
        const float before = std::exchange(_partWidths[&part], width);
        // The gap keeps the parts after this one where they were, then lets them slide to their new places.
        if (wasSeen && width != before)
            AddGap(Owner(), part.SiblingIndex() + 1, {before - width - space, 0}, {-space, 0});
    }
}

}  // namespace framework
