#pragma once

#include "engine/canvas/Layout.h"
#include "engine/core/Component.h"
#include "engine/core/Math.h"
#include "engine/data/Descriptor.h"

namespace engine {

/// Sets the size that its node asks for. By default, it takes priority over the node's other components,
/// except where a value is negative.
class LayoutElement : public Component, public ILayoutElement {
public:
    static void Describe(Descriptor<LayoutElement>& d);

    void SetMin(Vec2 size) { Set(_min, size); }
    Vec2 Preferred() const { return _preferred; }
    void SetPreferred(Vec2 size) { Set(_preferred, size); }
    void SetPreferredSize(int axis, float size);
    /// The node's shares of the space that is left over, relative to those of its siblings.
    void SetFlexible(Vec2 shares) { Set(_flexible, shares); }
    /// Excludes the node from its parent's layout group.
    void SetIgnored(bool isIgnored) { Set(_isIgnored, isIgnored); }

    float MinSize(int axis) override { return _min[axis]; }
    float PreferredSize(int axis) override { return _preferred[axis]; }
    float FlexibleSize(int axis) override { return _flexible[axis]; }
    int LayoutPriority() const override { return _priority; }
    bool IgnoresLayout() const override { return _isIgnored; }

private:
    template <class T>
    void Set(T& field, const T& value) {
        if (field == value) return;
        field = value;
        layout::MarkDirty(Owner());
    }
    template <Vec2 LayoutElement::*SIZE, int AXIS>
    float GetPart() const;
    template <Vec2 LayoutElement::*SIZE, int AXIS>
    void SetPart(float value);

    Vec2 _min{-1, -1};
    Vec2 _preferred{-1, -1};
    Vec2 _flexible{-1, -1};
    int _priority = 1;
    bool _isIgnored = false;
};

}  // namespace engine
