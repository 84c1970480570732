#pragma once

namespace engine {

class Node;

/// The size that a component asks for on behalf of its node. If a node has several such components, the
/// highest priority counts, and the largest size among equal priorities. A negative size means that the
/// component doesn't ask for any. Axis 0 is the width, axis 1 the height. Widths are laid out first, so a
/// height may depend on the width.
class ILayoutElement {
public:
    virtual ~ILayoutElement() = default;
    virtual float MinSize(int axis) = 0;
    virtual float PreferredSize(int axis) = 0;
    /// The node's share of the space that is left over, relative to those of its siblings.
    virtual float FlexibleSize(int axis) = 0;
    virtual int LayoutPriority() const { return 0; }
    virtual bool IgnoresLayout() const { return false; }
    /// Discards the sizes that were calculated earlier. Called when the node or something below it may have
    /// changed.
    virtual void ForgetSizes(int /*axis*/) {}
};

/// A component that resizes or positions its node or its children.
class ILayoutController {
public:
    virtual ~ILayoutController() = default;
    /// Called for parents before their children, first for all widths and then for all heights. Groups also
    /// apply the fitters of their children to measure them.
    virtual void ApplyLayout(int axis) = 0;
    /// Whether the controller resizes its own node, as a fitter does. Such controllers are applied before
    /// those that arrange children.
    virtual bool ControlsItself() const { return false; }
};

/// Layouts are updated twice a frame, before LateUpdate and before drawing, and only where something has
/// changed.
namespace layout {

/// Marks the node, so that the next update includes all layouts that depend on it. Call this when a component
/// asks for a different size. Groups notice by themselves when their size or their children change.
void MarkDirty(Node& node);
/// Updates the layout right away, for code that needs to measure the node or those below it. The node may be
/// inactive.
void RebuildNow(Node& node);

/// Returns the size that the node's components ask for. If none of them asks for one, returns the node's
/// current size.
float PreferredSize(Node& node, int axis);

}  // namespace layout
}  // namespace engine
