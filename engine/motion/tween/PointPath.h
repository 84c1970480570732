#pragma once

#include <vector>

#include "engine/core/Math.h"

namespace engine {

/// A smooth curve through points, passed at an even speed.
class PointPath {
public:
    PointPath() = default;
    /// At least one.
    explicit PointPath(std::vector<Vec3> points);

    /// The place after this share of its length.
    Vec3 At(float share) const;

private:
    /// By the number of the point before it and the way to the next.
    Vec3 Evaluate(float place) const;

    std::vector<Vec3> _points;
    /// The distance covered after each of the equal steps that the ways between points are divided into.
    std::vector<float> _distances;
};

}  // namespace engine
