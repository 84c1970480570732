/*
 * Converts a node's world bounds to whole pixels.
 */
#include "engine/canvas/DrawFrame.h"

#include "engine/core/Node.h"

namespace engine {

Rect PixelBounds(const Node& node, const Matrix& sceneToPixels) {
    const Rect bounds = node.WorldBounds();
    const Vec2 lowerLeft = sceneToPixels.Point(bounds.Min());
    const Vec2 upperRight = sceneToPixels.Point(bounds.Max());
    // Pixels count downwards, so the upper corner has the smaller y and supplies the minimum.
    return Rect::FromMinMax({std::round(lowerLeft.x), std::round(upperRight.y)},
                            {std::round(upperRight.x), std::round(lowerLeft.y)});
}

}  // namespace engine
