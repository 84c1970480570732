#pragma once

#include <array>
#include <optional>
#include <unordered_map>
#include <vector>

#include "engine/canvas/Align.h"
#include "engine/canvas/LayoutComponent.h"
#include "engine/canvas/LayoutItem.h"
#include "engine/data/Descriptor.h"

namespace engine {

/// Arranges the active children of its node, and asks for the space that they need.
class LayoutGroup : public LayoutComponent, public ILayoutElement {
public:
    static void Describe(Descriptor<LayoutGroup>& d);

    const Border& Padding() const { return _padding; }
    void SetPadding(const Border& padding) { Set(_padding, padding); }
    /// Where the children are placed if there is more space than they need.
    Align ChildAlign() const { return _align; }
    void SetChildAlign(Align align) { Set(_align, align); }

    float MinSize(int axis) override { return Sizes(axis).min; }
    float PreferredSize(int axis) override { return Sizes(axis).preferred; }
    float FlexibleSize(int axis) override { return Sizes(axis).flexible; }
    void ForgetSizes(int axis) override { _isMeasured[static_cast<std::size_t>(axis)] = false; }

protected:
    struct SizeRequest {
        float min = 0;
        float preferred = 0;
        float flexible = 0;
    };

    /// Returns the space that the children need together, without the padding.
    virtual SizeRequest Measure(int axis) = 0;

    /// Returns the active children in order, including those that ignore the layout.
    const std::vector<LayoutItem>& Items();
    /// Returns the sizes that a child asks for, or its own size if it doesn't ask for any.
    SizeRequest SizeRequestOf(const LayoutItem& item, int axis) const;
    /// Returns the child's own size, even while the group has given it a different one.
    float OwnSizeOf(const LayoutItem& item, int axis) const;
    void Give(const LayoutItem& item, int axis, float size);
    /// `offset` is measured from the left or the top edge and includes the padding.
    void Place(const LayoutItem& item, int axis, float offset);

    float PaddingBefore(int axis) const { return axis == 0 ? _padding.left : _padding.top; }
    float Room(int axis) const;

private:
    struct GivenSize {
        float own;
        float given;
    };
    using ByAxis = std::array<std::optional<GivenSize>, 2>;

    const SizeRequest& Sizes(int axis);

    Border _padding;
    Align _align = Align::TopLeft;

    std::vector<LayoutItem> _items;
    /// The node's ChildrenVersion when the items were collected.
    std::optional<std::uint32_t> _itemsVersion;
    std::array<SizeRequest, 2> _sizes;
    std::array<bool, 2> _isMeasured{};
    /// For children that don't ask for a size, by instance id: their own sizes and those that the group has
    /// given them.
    std::unordered_map<int, ByAxis> _givenSizes;
};

}  // namespace engine
