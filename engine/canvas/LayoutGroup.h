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

/// Arranges the active children of its node, and wishes for the room that they need. Children that wish for
/// no size keep the one that they have.
class LayoutGroup : public LayoutComponent, public ILayoutElement {
public:
    static void Describe(Descriptor<LayoutGroup>& d);

    /// The room between the children and the edges.
    const Border& Padding() const { return _padding; }
    void SetPadding(const Border& padding) { Set(_padding, padding); }
    /// Where the children stand when there is more room than they need.
    Align ChildAlign() const { return _align; }
    void SetChildAlign(Align align) { Set(_align, align); }

    float MinSize(int axis) override { return Sizes(axis).min; }
    float PreferredSize(int axis) override { return Sizes(axis).preferred; }
    float FlexibleSize(int axis) override { return Sizes(axis).flexible; }
    void ForgetSizes(int axis) override { _isMeasured[static_cast<std::size_t>(axis)] = false; }

protected:
    struct Wishes {
        float min = 0;
        float preferred = 0;
        float flexible = 0;
    };

    /// What the children need together, without the padding.
    virtual Wishes Measure(int axis) = 0;

    /// The children that take part, in their order.
    const std::vector<LayoutItem>& Items();
    /// A child's wishes, or its own size in place of them.
    Wishes WishesOf(const LayoutItem& item, int axis) const;
    /// The own size, also while the child has been given another.
    float OwnSizeOf(const LayoutItem& item, int axis) const;
    void Give(const LayoutItem& item, int axis, float size);
    /// `offset` counts from the left or from the top, the padding included.
    void Place(const LayoutItem& item, int axis, float offset);

    float PaddingBefore(int axis) const { return axis == 0 ? _padding.left : _padding.top; }
    float Room(int axis) const;

private:
    struct GivenSize {
        float own;
        float given;
    };
    using ByAxis = std::array<std::optional<GivenSize>, 2>;

    const Wishes& Sizes(int axis);

    Border _padding;
    Align _align = Align::TopLeft;

    std::vector<LayoutItem> _items;
    /// Of the node's children when the items were looked up.
    std::optional<std::uint32_t> _itemsVersion;
    std::array<Wishes, 2> _sizes;
    std::array<bool, 2> _isMeasured{};
    /// By the instance of children that have no wishes.
    std::unordered_map<int, ByAxis> _givenSizes;
};

}  // namespace engine
