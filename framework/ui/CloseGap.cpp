#include "framework/ui/CloseGap.h"

#include "engine/canvas/StackGroup.h"
#include "engine/motion/tween/Tweens.h"

namespace framework {
namespace {

/// Less than players need to see what comes under their finger.
constexpr float CLOSING_SECONDS = 0.25f;
constexpr const char* GAP_NODE = "Gap";

}  // namespace

void CloseGap(engine::Node& row) {
    const auto* const list = row.Parent() ? row.Parent()->Get<engine::StackGroup>() : nullptr;
    if (!list || !row.IsActive()) return;
    engine::Node& gap = row.Parent()->AddChild(GAP_NODE);
    gap.SetSiblingIndex(row.SiblingIndex());
    // In the end it takes back the space between two rows as well.
    engine::tween::Size(gap, {0, -list->Spacing()}, CLOSING_SECONDS)
        .From({0, row.Size().y})
        .OnComplete(&gap, [&gap] { engine::Destroy(gap); });
}

void FillGap(const engine::Node& row) {
    if (!row.Parent()) return;
    if (engine::Node* const gap = row.Parent()->Find(GAP_NODE)) engine::Destroy(*gap);
}

}  // namespace framework
