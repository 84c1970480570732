#pragma once

#include "engine/canvas/LayoutGroup.h"

namespace engine {

/// Puts its children one after the other, in a row or in a column.
class StackGroup : public LayoutGroup {
public:
    static void Describe(Descriptor<StackGroup>& d);

    float Spacing() const { return _spacing; }
    void SetSpacing(float spacing) { Set(_spacing, spacing); }
    /// Where children get the size they wish for, as far as there is room. Elsewhere they keep their own.
    Axes Resize() const { return _resize; }
    void SetResize(Axes axes) { Set(_resize, axes); }
    /// Where children grow to fill the group: all of them an equal share along the line, and across it its
    /// whole breadth.
    Axes Expand() const { return _expand; }
    void SetExpand(Axes axes) { Set(_expand, axes); }
    bool IsReversed() const { return _isReversed; }
    /// Starts with the last child.
    void SetReversed(bool isReversed) { Set(_isReversed, isReversed); }

    void ApplyLayout(int axis) override;

protected:
    explicit StackGroup(int mainAxis) : _mainAxis(mainAxis) {}

private:
    Wishes Measure(int axis) override;
    void ApplyAlong();
    void ApplyAcross();
    /// Those that the group works with in this direction.
    Wishes Ask(const LayoutItem& item, int axis) const;

    const int _mainAxis;
    float _spacing = 0;
    Axes _resize = Axes::Both;
    Axes _expand = Axes::None;
    bool _isReversed = false;
};

/// From left to right.
class HorizontalGroup : public StackGroup {
public:
    static void Describe(Descriptor<HorizontalGroup>& d);
    HorizontalGroup() : StackGroup(0) {}
};

/// From top to bottom.
class VerticalGroup : public StackGroup {
public:
    static void Describe(Descriptor<VerticalGroup>& d);
    VerticalGroup() : StackGroup(1) {}
};

}  // namespace engine
