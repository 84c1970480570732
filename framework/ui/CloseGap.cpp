#include "framework/ui/CloseGap.h"

#include "engine/canvas/StackGroup.h"
#include "engine/motion/tween/Tweens.h"

namespace framework {
namespace {

/// Shorter than a player's reaction time, so that nobody taps a row that is still moving.
constexpr float CLOSING_SECONDS = 0.25f;

}  // namespace

void AddGap(engine::Node& list, int place, engine::Vec2 from, engine::Vec2 to) {
    engine::Node& gap = list.AddChild(GAP_NODE);
    gap.SetSiblingIndex(place);
    engine::tween::Size(gap, to, CLOSING_SECONDS).From(from).OnComplete(&gap, [&gap] {
        engine::Destroy(gap);
    });
}

void CloseGap(engine::Node& row) {
    const auto* const list = row.Parent() ? row.Parent()->Get<engine::StackGroup>() : nullptr;
    if (!list || !row.IsActive()) return;
    // The final size is negative, to cancel the spacing that the layout adds after the gap.
    AddGap(*row.Parent(), row.SiblingIndex(), {0, row.Size().y}, {0, -list->Spacing()});
}

void FillGap(const engine::Node& row) {
    if (!row.Parent()) return;
    if (engine::Node* const gap = row.Parent()->Find(GAP_NODE)) engine::Destroy(*gap);
}

}  // namespace framework
