#pragma once

#include <vector>

#include "engine/core/Math.h"
#include "engine/render/AtlasPages.h"

namespace engine {

class CanvasGroup;
class ClipRect;
class Mask;
class Node;

/// What the canvases' components leave of everything below them. Each scope lies within its parent.
struct DrawScope {
    int parent = -1;
    const CanvasGroup* group = nullptr;
    const ClipRect* clip = nullptr;
    const Mask* mask = nullptr;
    /// Starts a canvas with an order of its own, which clips and masks further up don't reach.
    bool isLifted = false;

    float alpha = 1;
    /// In screen pixels from the upper-left corner, with whole numbers.
    Rect visible;
};

/// What graphics are built for.
struct DrawFrame {
    Renderer& renderer;
    const AtlasPages& pages;
    /// From the scene to the target's pixels.
    Matrix toPixels;
    /// The target's upper-left corner on the screen.
    Vec2 origin;
    const std::vector<DrawScope>& scopes;
};

/// The whole pixels that an object's rectangle takes up.
Rect PixelBounds(const Node& node, const Matrix& sceneToPixels);

}  // namespace engine
