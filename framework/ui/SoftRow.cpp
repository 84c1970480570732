#include "framework/ui/SoftRow.h"

#include "engine/canvas/StackGroup.h"
#include "engine/motion/tween/Tweens.h"

namespace framework {
namespace {

constexpr float MOVING_SECONDS = 0.25f;
constexpr const char* GAP_NODE = "Gap";

/// Keeps what is behind the part where it was, and lets it go from there.
void AddGap(engine::Node& part, float room, float spacing) {
    engine::Node& gap = part.Parent()->AddChild(GAP_NODE);
    gap.SetSiblingIndex(part.SiblingIndex() + 1);
    engine::tween::Size(gap, {-spacing, 0}, MOVING_SECONDS)
        .From({room - spacing, 0})
        .OnComplete(&gap, [&gap] { engine::Destroy(gap); });
}

}  // namespace

void SoftRow::LateUpdate() {
    const auto* const row = Owner().Get<engine::HorizontalGroup>();
    const bool wasSeen = !_rooms.empty();
    for (int i = 0; i < Owner().ChildCount(); ++i) {
        engine::Node& part = Owner().Child(i);
        if (part.Name() == GAP_NODE) continue;
        const float room = part.IsActiveSelf() ? part.Size().x + row->Spacing() : 0;
        const float before = std::exchange(_rooms[&part], room);
        if (wasSeen && room != before) AddGap(part, before - room, row->Spacing());
    }
}

}  // namespace framework
