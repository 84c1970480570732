#pragma once

#include "engine/canvas/LayoutGroup.h"

namespace engine {

/// Arranges its children one after the other, in a row or in a column.
class StackGroup : public LayoutGroup {
public:
    static void Describe(Descriptor<StackGroup>& d);

    float Spacing() const { return _spacing; }
    void SetSpacing(float spacing) { Set(_spacing, spacing); }
    /// The directions in which children get the size that they ask for, as far as there is space. In other
    /// directions they keep their own size.
    Axes Resize() const { return _resize; }
    void SetResize(Axes axes) { Set(_resize, axes); }
    /// The directions in which children grow to fill the group, if Resize includes them. Along the row or
    /// column they share the space that is left over; across it, each gets the whole width or height.
    Axes Expand() const { return _expand; }
    void SetExpand(Axes axes) { Set(_expand, axes); }
    /// Whether the last child is placed first.
    bool IsReversed() const { return _isReversed; }
    void SetReversed(bool isReversed) { Set(_isReversed, isReversed); }

    void ApplyLayout(int axis) override;

protected:
    explicit StackGroup(int mainAxis) : _mainAxis(mainAxis) {}

private:
    SizeRequest Measure(int axis) override;
    void ApplyAlong();
    void ApplyAcross();
    /// Returns the sizes that the child asks for. If it doesn't ask for any, or if the group doesn't resize
    /// it in this direction, returns its own size.
    SizeRequest SizesFor(const LayoutItem& item, int axis) const;

    const int _mainAxis;
    float _spacing = 0;
    Axes _resize = Axes::Both;
    Axes _expand = Axes::None;
    bool _isReversed = false;
};

/// Arranges its children from left to right, unless it is reversed.
class HorizontalGroup : public StackGroup {
public:
    static void Describe(Descriptor<HorizontalGroup>& d);
    HorizontalGroup() : StackGroup(0) {}
};

/// Arranges its children from top to bottom, unless it is reversed.
class VerticalGroup : public StackGroup {
public:
    static void Describe(Descriptor<VerticalGroup>& d);
    VerticalGroup() : StackGroup(1) {}
};

}  // namespace engine
