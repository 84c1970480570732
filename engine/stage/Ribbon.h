#pragma once

#include <span>

#include "engine/canvas/Mesh.h"

namespace engine {

/// A point on the centre line of a band, in pixels.
struct RibbonPoint {
    Vec2 place;
    float width = 0;
    Color32 color;
};

/// Appends an untextured band through all points.
void AddRibbon(Mesh& mesh, std::span<const RibbonPoint> points);

}  // namespace engine
