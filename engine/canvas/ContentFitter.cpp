/*
 * Sets a node's size on one axis from what its LayoutItem reports, unless the fit for that axis is
 * None.
 */
#include "engine/canvas/ContentFitter.h"

#include "engine/canvas/LayoutItem.h"
#include "engine/core/Node.h"

namespace engine {

void ContentFitter::Describe(Descriptor<ContentFitter>& d) {
    d.Property("width", &ContentFitter::Width, &ContentFitter::SetWidth);
    d.Property("height", &ContentFitter::Height, &ContentFitter::SetHeight);
}

void ContentFitter::ApplyLayout(int axis) {
    const Fit fit = axis == 0 ? _width : _height;
    if (fit == Fit::None) return;
    const LayoutItem item(Owner());
    float size = fit == Fit::Min ? item.MinSize(axis) : item.PreferredSize(axis);
    // A preferred size of 300 in a parent of 500 gives 500, and 600 stays 600.
    if (fit == Fit::Fill && Owner().Parent()) size = std::max(size, Owner().Parent()->Size()[axis]);
    if (size >= 0) Owner().SetSize(axis, size);
}

}  // namespace engine
