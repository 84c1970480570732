#include "engine/canvas/AspectFitter.h"

#include "engine/core/Node.h"

namespace engine {

void AspectFitter::Describe(Descriptor<AspectFitter>& d) {
    d.Property("ratio", &AspectFitter::Ratio, &AspectFitter::SetRatio);
    d.Property("mode", &AspectFitter::GetMode, &AspectFitter::SetMode);
}

void AspectFitter::ApplyLayout(int axis) {
    // Heights are laid out last, and only then are both sides known.
    if (axis == 0 || !(_ratio > 0)) return;
    Node& node = Owner();
    const Vec2 size = node.Size();
    if (_mode == Mode::Height) return node.SetSize(1, size.x / _ratio);
    if (_mode == Mode::Width) return node.SetSize(0, size.y * _ratio);
    if (!node.Parent()) return;
    // Stretch the node with its parent, so that a change of the parent's size also changes the node's size
    // and updates its layout.
    node.SetAnchors({0, 0}, {1, 1});
    const Vec2 parent = node.Parent()->Size();
    const bool isParentWider = parent.x > parent.y * _ratio;
    const float height = isParentWider == (_mode == Mode::Inside) ? parent.y : parent.x / _ratio;
    node.SetSize({height * _ratio, height});
}

}  // namespace engine
