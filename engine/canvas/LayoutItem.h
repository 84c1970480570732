#pragma once

#include <vector>

#include "engine/canvas/Layout.h"

namespace engine {

/// A node as its layout sees it. Who speaks for its size is looked up once.
class LayoutItem {
public:
    explicit LayoutItem(Node& node);

    Node& GetNode() const { return *_node; }
    bool IgnoresLayout() const;

    /// Negative when nobody has such a wish.
    float MinSize(int axis) const;
    float PreferredSize(int axis) const;
    float FlexibleSize(int axis) const;
    /// The size that it has, or gives itself by a fitter.
    float OwnSize(int axis) const;

private:
    float Strongest(int axis, float (ILayoutElement::*wish)(int)) const;

    Node* _node;
    std::vector<ILayoutElement*> _elements;
    std::vector<ILayoutController*> _fitters;
};

}  // namespace engine
