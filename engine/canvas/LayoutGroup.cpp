/*
 * Collects a node's active children, caches the space they need on each axis, and offers derived
 * classes the means to size and place them. Sizes calls the derived Measure and adds the padding.
 * Because Give overwrites the size of a child that asks for none, the group remembers the child's
 * own size, so that later measurements don't build on its own results.
 */
#include "engine/canvas/LayoutGroup.h"

#include "engine/core/Node.h"

namespace engine {

void LayoutGroup::Describe(Descriptor<LayoutGroup>& d) {
    d.Property("padding", &LayoutGroup::Padding, &LayoutGroup::SetPadding);
    d.Property("align", &LayoutGroup::ChildAlign, &LayoutGroup::SetChildAlign);
}

const std::vector<LayoutItem>& LayoutGroup::Items() {
    const Node& node = Owner();
    if (_itemsVersion == node.ChildrenVersion()) return _items;
    _itemsVersion = node.ChildrenVersion();
    // Sizes measured with the old children are void on both axes.
    _isMeasured = {};
    _items.clear();
    // Copying only the entries of current children drops those of children that have left.
    std::unordered_map<int, ByAxis> givenSizes;
    for (int i = 0; i < node.ChildCount(); ++i) {
        Node& child = node.Child(i);
        // Keep the sizes of inactive children as well, since they may be shown again.
        if (const auto given = _givenSizes.find(child.InstanceId()); given != _givenSizes.end())
            givenSizes.insert(*given);
        if (!child.IsActiveSelf()) continue;
        child.Watch();
        _items.emplace_back(child);
    }
    _givenSizes = std::move(givenSizes);
    return _items;
}

LayoutGroup::SizeRequest LayoutGroup::SizeRequestOf(const LayoutItem& item, int axis) const {
    const float preferred = item.PreferredSize(axis);
    const float flexible = std::max(0.0f, item.FlexibleSize(axis));
    // A child without a preferred size is requested at its own size, which then also serves as its
    // minimum.
    if (preferred >= 0) return {std::max(0.0f, item.MinSize(axis)), preferred, flexible};
    const float own = OwnSizeOf(item, axis);
    return {own, own, flexible};
}

float LayoutGroup::OwnSizeOf(const LayoutItem& item, int axis) const {
    const float size = item.OwnSize(axis);
    const auto found = _givenSizes.find(item.GetNode().InstanceId());
    if (found == _givenSizes.end()) return size;
    const auto& given = found->second[static_cast<std::size_t>(axis)];
    // If the child no longer has the size that the group gave it, other code has resized it. That size is now
    // the child's own.
    return given && given->given == size ? given->own : size;
}

void LayoutGroup::Give(const LayoutItem& item, int axis, float size) {
    Node& node = item.GetNode();
    if (item.PreferredSize(axis) < 0) {
        const float own = OwnSizeOf(item, axis);
        // A child with its own size 50 that is given 80 is stored as {50, 80}, and OwnSizeOf still
        // returns 50. If it is given 50 later, the existing entry must be updated, or it would
        // keep comparing with 80.
        if (own != size || _givenSizes.contains(node.InstanceId()))
            _givenSizes[node.InstanceId()][static_cast<std::size_t>(axis)] = {own, size};
    }
    node.SetSize(axis, size);
}

void LayoutGroup::Place(const LayoutItem& item, int axis, float offset) {
    Node& node = item.GetNode();
    // Moving the anchors can change the size, so it is read first and restored afterwards.
    const float size = node.Size()[axis];
    const float edge = axis == 0 ? 0.0f : 1.0f;
    Vec2 min = node.AnchorMin();
    Vec2 max = node.AnchorMax();
    min[axis] = max[axis] = edge;
    node.SetAnchors(min, max);
    node.SetSize(axis, size);

    Vec2 position = node.AnchoredPosition();
    // With offset 10, size 40 and a centred pivot, x becomes 30 and y becomes -30, as y points up
    // from the top edge.
    position[axis] = axis == 0 ? offset + size * node.Pivot().x : -offset - size * (1 - node.Pivot().y);
    node.SetAnchoredPosition(position);
}

float LayoutGroup::Room(int axis) const {
    const float padding = axis == 0 ? _padding.left + _padding.right : _padding.top + _padding.bottom;
    // Padding larger than the node leaves no room, rather than a negative amount.
    return std::max(0.0f, Owner().Size()[axis] - padding);
}

const LayoutGroup::SizeRequest& LayoutGroup::Sizes(int axis) {
    // Must run before the check below, since it resets _isMeasured if the children have changed.
    Items();
    const auto index = static_cast<std::size_t>(axis);
    if (!_isMeasured[index]) {
        _isMeasured[index] = true;
        const float padding = axis == 0 ? _padding.left + _padding.right : _padding.top + _padding.bottom;
        _sizes[index] = Measure(axis);
        // Padding adds to the lengths, but not to flexible, which is a share.
        _sizes[index].min += padding;
        _sizes[index].preferred += padding;
    }
    return _sizes[index];
}

}  // namespace engine
