#pragma once

#include <span>

#include "engine/canvas/Mesh.h"

namespace engine {

/// A point in the middle of a band, in pixels.
struct RibbonPoint {
    Vec2 place;
    float width = 0;
    Color32 color;
};

/// Appends a plain band through all points.
void AddRibbon(Mesh& mesh, std::span<const RibbonPoint> points);

}  // namespace engine
