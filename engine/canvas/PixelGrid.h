#pragma once

#include "engine/canvas/Mesh.h"

namespace engine {

/// Converts points from the node's coordinates to the target's pixels. Unless the node is rotated, points are
/// rounded to the boundaries between pixels, so that edges are sharp and neighbours leave no gap.
class PixelGrid {
public:
    explicit PixelGrid(const Matrix& toPixels)
        : _toPixels(toPixels), _isStraight(toPixels.x.y == 0 && toPixels.y.x == 0) {}

    Vec2 Place(Vec2 point) const;
    /// Adds a rectangle that shows a part of a texture, from `uvMin` at the upper left to `uvMax` at the
    /// lower right.
    void AddQuad(Mesh& mesh, const Rect& rect, Vec2 uvMin, Vec2 uvMax, Color32 color) const;

private:
    Matrix _toPixels;
    bool _isStraight;
};

}  // namespace engine
