#include "engine/canvas/StackGroup.h"

#include "engine/core/Node.h"

namespace engine {

void StackGroup::Describe(Descriptor<StackGroup>& d) {
    d.Base<LayoutGroup>();
    d.Property("spacing", &StackGroup::Spacing, &StackGroup::SetSpacing);
    d.Property("resize", &StackGroup::Resize, &StackGroup::SetResize);
    d.Property("expand", &StackGroup::Expand, &StackGroup::SetExpand);
    d.Property("reverse", &StackGroup::IsReversed, &StackGroup::SetReversed);
}

void StackGroup::ApplyLayout(int axis) {
    if (axis == _mainAxis) {
        ApplyAlong();
    } else {
        ApplyAcross();
    }
}

LayoutGroup::Wishes StackGroup::Measure(int axis) {
    Wishes all;
    int count = 0;
    for (const LayoutItem& item : Items()) {
        if (item.IgnoresLayout()) continue;
        ++count;
        const Wishes wishes = Ask(item, axis);
        if (axis == _mainAxis) {
            all.min += wishes.min;
            all.preferred += wishes.preferred;
            all.flexible += wishes.flexible;
        } else {
            all.min = std::max(all.min, wishes.min);
            all.preferred = std::max(all.preferred, wishes.preferred);
            all.flexible = std::max(all.flexible, wishes.flexible);
        }
    }
    if (axis == _mainAxis && count > 1) {
        const float gaps = _spacing * static_cast<float>(count - 1);
        all.min += gaps;
        all.preferred += gaps;
    }
    return all;
}

void StackGroup::ApplyAlong() {
    const int axis = _mainAxis;
    const bool expands = Includes(_expand, axis);

    std::vector<std::pair<const LayoutItem*, Wishes>> line;
    Wishes all;
    for (const LayoutItem& item : Items()) {
        if (item.IgnoresLayout()) continue;
        Wishes wishes = Ask(item, axis);
        if (expands) wishes.flexible = std::max(wishes.flexible, 1.0f);
        all.min += wishes.min;
        all.preferred += wishes.preferred;
        all.flexible += wishes.flexible;
        line.emplace_back(&item, wishes);
    }
    if (line.empty()) return;
    if (_isReversed) std::ranges::reverse(line);

    const float room = Room(axis) - _spacing * static_cast<float>(line.size() - 1);
    const float left = std::max(0.0f, room - all.preferred);
    // If there isn't enough space, all children shrink at the same rate, down to their minimum sizes.
    const float give = all.preferred > all.min
                           ? std::clamp((all.preferred - room) / (all.preferred - all.min), 0.0f, 1.0f)
                           : 0.0f;
    float offset = PaddingBefore(axis);
    if (all.flexible == 0) offset += left * RoomBefore(ChildAlign())[axis];

    for (const auto& [item, wishes] : line) {
        if (Includes(_resize, axis)) {
            const float share = all.flexible > 0 ? left * wishes.flexible / all.flexible : 0;
            Give(*item, axis, wishes.preferred - give * (wishes.preferred - wishes.min) + share);
        }
        Place(*item, axis, offset);
        offset += item->GetNode().Size()[axis] + _spacing;
    }
}

void StackGroup::ApplyAcross() {
    const int axis = 1 - _mainAxis;
    const float room = Room(axis);
    for (const LayoutItem& item : Items()) {
        if (item.IgnoresLayout()) continue;
        const Wishes wishes = Ask(item, axis);
        float size = wishes.preferred;
        if (Includes(_resize, axis)) {
            const bool fills = Includes(_expand, axis) || wishes.flexible > 0;
            size = std::max(wishes.min, fills ? room : std::min(wishes.preferred, room));
            Give(item, axis, size);
        }
        Place(item, axis, PaddingBefore(axis) + (room - size) * RoomBefore(ChildAlign())[axis]);
    }
}

LayoutGroup::Wishes StackGroup::Ask(const LayoutItem& item, int axis) const {
    if (Includes(_resize, axis)) {
        Wishes wishes = WishesOf(item, axis);
        // A child that grows to fill the group may also shrink below its preferred size.
        if (Includes(_expand, axis) && item.MinSize(axis) < 0) wishes.min = 0;
        return wishes;
    }
    const float own = item.OwnSize(axis);
    return {own, own, 0};
}

void HorizontalGroup::Describe(Descriptor<HorizontalGroup>& d) {
    d.Base<StackGroup>();
}

void VerticalGroup::Describe(Descriptor<VerticalGroup>& d) {
    d.Base<StackGroup>();
}

}  // namespace engine
