#pragma once

#include <vector>

#include "engine/canvas/Layout.h"

namespace engine {

/// A node in a layout. The components that determine its size are looked up only once, in the constructor.
class LayoutItem {
public:
    explicit LayoutItem(Node& node);

    Node& GetNode() const { return *_node; }
    bool IgnoresLayout() const;

    /// Negative if no component asks for a size.
    float MinSize(int axis) const;
    float PreferredSize(int axis) const;
    float FlexibleSize(int axis) const;
    /// Applies the node's fitters and returns its size.
    float OwnSize(int axis) const;

private:
    float Strongest(int axis, float (ILayoutElement::*getSize)(int)) const;

    Node* _node;
    std::vector<ILayoutElement*> _elements;
    std::vector<ILayoutController*> _fitters;
};

}  // namespace engine
