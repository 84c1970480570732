/*
 * Turns a centre line into a strip of quads, with two vertices at each point and two triangles
 * between neighbouring points.
 */
#include "engine/stage/Ribbon.h"

namespace engine {

void AddRibbon(Mesh& mesh, std::span<const RibbonPoint> points) {
    if (points.size() < 2) return;
    mesh.Use(nullptr);
    const int first = static_cast<int>(mesh.vertices.size());
    for (std::size_t i = 0; i < points.size(); ++i) {
        const RibbonPoint& point = points[i];
        // Runs from the previous to the next point, which smooths corners. At both ends, the point
        // itself replaces the missing neighbour.
        const Vec2 along = points[std::min(i + 1, points.size() - 1)].place - points[i > 0 ? i - 1 : 0].place;
        const float length = along.Length();
        // If the neighbours coincide, there is no direction: the band narrows to nothing here
        // instead of dividing by zero.
        const Vec2 side = length > 0 ? Vec2{-along.y, along.x} * (point.width / 2 / length) : Vec2();
        mesh.vertices.push_back({point.place + side, point.color, {}});
        mesh.vertices.push_back({point.place - side, point.color, {}});
    }
    const int end = static_cast<int>(mesh.vertices.size()) - 2;
    // Three points added to a mesh of 10 vertices give `first` 10 and `end` 14, so quads start at
    // 10 and 12.
    for (int i = first; i < end; i += 2)
        for (const int corner : {0, 1, 3, 0, 3, 2}) mesh.indices.push_back(i + corner);
}

}  // namespace engine
