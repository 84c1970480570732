#pragma once

#include <vector>

#include "engine/core/Math.h"
#include "engine/render/AtlasPages.h"

namespace engine {

class CanvasGroup;
class ClipRect;
class Mask;
class Node;

/// The effect of a canvas, group, clip or mask on its graphics, combined with that of its parent scope.
struct DrawScope {
    int parent = -1;
    const CanvasGroup* group = nullptr;
    const ClipRect* clip = nullptr;
    const Mask* mask = nullptr;
    /// Whether the scope is a canvas that is sorted by layer and order. Clips and masks further up don't
    /// affect it.
    bool isLifted = false;

    float alpha = 1;
    /// The area to which graphics are clipped, in whole screen pixels from the upper-left corner.
    Rect visible;
};

/// The render target and the scopes that graphics are built for.
struct DrawFrame {
    Renderer& renderer;
    const AtlasPages& pages;
    /// Converts scene coordinates to the target's pixels.
    Matrix toPixels;
    /// The target's upper-left corner on the screen.
    Vec2 origin;
    const std::vector<DrawScope>& scopes;
};

/// Returns the bounds of a node's rectangle, rounded to whole pixels.
Rect PixelBounds(const Node& node, const Matrix& sceneToPixels);

}  // namespace engine
