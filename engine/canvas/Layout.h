#pragma once

namespace engine {

class Node;

/// What a component wishes for its node's size. Of several on one node the highest priority counts, among
/// equals the largest wish. Negative means no wish. Axis 0 is the width, 1 the height; heights are asked for
/// once widths are settled.
class ILayoutElement {
public:
    virtual ~ILayoutElement() = default;
    virtual float MinSize(int axis) = 0;
    virtual float PreferredSize(int axis) = 0;
    /// A share of the space that is left over.
    virtual float FlexibleSize(int axis) = 0;
    virtual int LayoutPriority() const { return 0; }
    virtual bool IgnoresLayout() const { return false; }
    /// Something below has changed: wishes that were worked out from it count no more.
    virtual void ForgetSizes(int /*axis*/) {}
};

/// A component that sizes or places its node or its children.
class ILayoutController {
public:
    virtual ~ILayoutController() = default;
    /// Called from parents to children, first for all widths and then for all heights.
    virtual void ApplyLayout(int axis) = 0;
    /// A controller of its own node, such as a fitter, comes before those that arrange children.
    virtual bool ControlsItself() const { return false; }
};

/// Settles layouts twice a frame, before LateUpdate and before drawing, and only where something has changed.
namespace layout {

/// Has the layouts that this node takes part in settled at the next of those moments. Groups notice by
/// themselves when their size or their children change; this is for wishes that have changed.
void MarkDirty(Node& node);
/// Settles everything below the node now, for those who measure at once. The node may be inactive.
void RebuildNow(Node& node);

/// What the node's components wish for. Who wishes for nothing keeps the size that he has.
float MinSize(Node& node, int axis);
float PreferredSize(Node& node, int axis);
float FlexibleSize(Node& node, int axis);

}  // namespace layout
}  // namespace engine
