#pragma once

#include <vector>

#include "engine/core/Math.h"

namespace engine {

/// A smooth curve through points, followed at a constant speed.
class PointPath {
public:
    PointPath() = default;
    /// Needs at least one point.
    explicit PointPath(std::vector<Vec3> points);

    /// Returns the position after this fraction of the path's length.
    Vec3 At(float share) const;

private:
    /// Returns a position on the curve. The integer part of `place` is the index of a point, the rest is the
    /// fraction of the way to the next point.
    Vec3 Evaluate(float place) const;

    std::vector<Vec3> _points;
    /// The path's length up to each sampled position. The number of samples between two points is always the
    /// same.
    std::vector<float> _distances;
};

}  // namespace engine
