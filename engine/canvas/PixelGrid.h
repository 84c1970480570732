#pragma once

#include "engine/canvas/Mesh.h"

namespace engine {

/// Puts points of a node's own space onto the target. Where the node isn't turned they come to lie between
/// whole pixels, so that edges are sharp and neighbours leave no gap.
class PixelGrid {
public:
    explicit PixelGrid(const Matrix& toPixels)
        : _toPixels(toPixels), _isStraight(toPixels.x.y == 0 && toPixels.y.x == 0) {}

    Vec2 Place(Vec2 point) const;
    /// A rectangle with a part of a texture, whose coordinates go from upper left to lower right.
    void AddQuad(Mesh& mesh, const Rect& rect, Vec2 uvMin, Vec2 uvMax, Color32 color) const;

private:
    Matrix _toPixels;
    bool _isStraight;
};

}  // namespace engine
