/*
 * Lays out children in a line along the main axis and aligns each one separately across it.
 * Measure adds up or compares the children's sizes to tell what the group needs, and ApplyLayout
 * then distributes the space it got. Both take the sizes from SizesFor, so that they agree on
 * which children may be resized.
 */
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

LayoutGroup::SizeRequest StackGroup::Measure(int axis) {
    SizeRequest all;
    int count = 0;
    for (const LayoutItem& item : Items()) {
        if (item.IgnoresLayout()) continue;
        ++count;
        // Unlike in ApplyAlong, expanding adds no flexible size here, so the setting alone doesn't
        // make the group ask its own parent for more space.
        const SizeRequest sizes = SizesFor(item, axis);
        if (axis == _mainAxis) {
            all.min += sizes.min;
            all.preferred += sizes.preferred;
            all.flexible += sizes.flexible;
        } else {
            all.min = std::max(all.min, sizes.min);
            all.preferred = std::max(all.preferred, sizes.preferred);
            all.flexible = std::max(all.flexible, sizes.flexible);
        }
    }
    // Gaps lie only between children: three children have two. They can't shrink, so they count
    // towards the minimum too.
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

    std::vector<std::pair<const LayoutItem*, SizeRequest>> line;
    SizeRequest all;
    for (const LayoutItem& item : Items()) {
        if (item.IgnoresLayout()) continue;
        SizeRequest sizes = SizesFor(item, axis);
        // Every child gets a share of the spare space, and those with a larger flexible size keep
        // their larger share.
        if (expands) sizes.flexible = std::max(sizes.flexible, 1.0f);
        all.min += sizes.min;
        all.preferred += sizes.preferred;
        all.flexible += sizes.flexible;
        line.emplace_back(&item, sizes);
    }
    if (line.empty()) return;
    if (_isReversed) std::ranges::reverse(line);

    // The space for the children alone. With room for 200, a preferred total of 300 and a minimum
    // of 100, give is 0.5, and a child with sizes 100 and 40 gets 70.
    const float room = Room(axis) - _spacing * static_cast<float>(line.size() - 1);
    const float left = std::max(0.0f, room - all.preferred);
    // If there isn't enough space, each child gives up the same fraction of the difference between its
    // preferred and its minimum size.
    const float give = all.preferred > all.min
                           ? std::clamp((all.preferred - room) / (all.preferred - all.min), 0.0f, 1.0f)
                           : 0.0f;
    float offset = PaddingBefore(axis);
    // If any child is flexible, the spare space is meant for the children, and there is nothing
    // left to align.
    if (all.flexible == 0) offset += left * FractionBefore(ChildAlign())[axis];

    for (const auto& [item, sizes] : line) {
        if (Includes(_resize, axis)) {
            // Spare space of 60 is split into 20 and 40 between flexible sizes of 1 and 2.
            const float share = all.flexible > 0 ? left * sizes.flexible / all.flexible : 0;
            Give(*item, axis, sizes.preferred - give * (sizes.preferred - sizes.min) + share);
        }
        Place(*item, axis, offset);
        // Reads the size from the node after Give, so that the next child follows the actual edge,
        // also where children keep their own size.
        offset += item->GetNode().Size()[axis] + _spacing;
    }
}

void StackGroup::ApplyAcross() {
    const int axis = 1 - _mainAxis;
    const float room = Room(axis);
    for (const LayoutItem& item : Items()) {
        if (item.IgnoresLayout()) continue;
        const SizeRequest sizes = SizesFor(item, axis);
        float size = sizes.preferred;
        if (Includes(_resize, axis)) {
            const bool fills = Includes(_expand, axis) || sizes.flexible > 0;
            // The minimum wins over the room: in a room of 100, a child that prefers 140 gets 100,
            // but 120 if that is its minimum. The offset below then becomes negative, unless the
            // alignment fraction is 0, and the child sticks out before the padding.
            size = std::max(sizes.min, fills ? room : std::min(sizes.preferred, room));
            Give(item, axis, size);
        }
        Place(item, axis, PaddingBefore(axis) + (room - size) * FractionBefore(ChildAlign())[axis]);
    }
}

LayoutGroup::SizeRequest StackGroup::SizesFor(const LayoutItem& item, int axis) const {
    if (Includes(_resize, axis)) {
        SizeRequest sizes = SizeRequestOf(item, axis);
        // A child that grows to fill the group may also shrink below its own size, unless it has a minimum
        // size.
        if (Includes(_expand, axis) && item.MinSize(axis) < 0) sizes.min = 0;
        return sizes;
    }
    const float own = item.OwnSize(axis);
    // A child that isn't resized has equal minimum and preferred sizes, so it neither gives up
    // space nor asks for more.
    return {own, own, 0};
}

void HorizontalGroup::Describe(Descriptor<HorizontalGroup>& d) {
    d.Base<StackGroup>();
}

void VerticalGroup::Describe(Descriptor<VerticalGroup>& d) {
    d.Base<StackGroup>();
}

}  // namespace engine
