/*
 * Adds textured rectangles to a mesh, with their corners converted to pixels.
 */
#include "engine/canvas/PixelGrid.h"

namespace engine {

Vec2 PixelGrid::Place(Vec2 point) const {
    const Vec2 exact = _toPixels.Point(point);
    // Rounds halves up even below zero, unlike std::round: 2.5 becomes 3 and -2.5 becomes -2.
    return _isStraight ? Vec2{std::floor(exact.x + 0.5f), std::floor(exact.y + 0.5f)} : exact;
}

void PixelGrid::AddQuad(Mesh& mesh, const Rect& rect, Vec2 uvMin, Vec2 uvMax, Color32 color) const {
    const Vec2 min = rect.Min();
    const Vec2 max = rect.Max();
    // The largest y gets the smallest v, since the rectangle's y points up.
    mesh.vertices.push_back({Place({min.x, max.y}), color, uvMin});
    mesh.vertices.push_back({Place(max), color, {uvMax.x, uvMin.y}});
    mesh.vertices.push_back({Place({max.x, min.y}), color, uvMax});
    mesh.vertices.push_back({Place(min), color, {uvMin.x, uvMax.y}});
    mesh.AddQuad();
}

}  // namespace engine
