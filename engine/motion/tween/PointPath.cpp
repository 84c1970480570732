/*
 * Turns a list of points into a smooth curve that can be followed at constant speed. The
 * constructor samples the curve with `Evaluate` and adds up the lengths. `At` searches these
 * lengths for a share of the distance and hands the matching place back to `Evaluate`.
 */
#include "engine/motion/tween/PointPath.h"

#include <algorithm>

namespace engine {

namespace {

constexpr int STEPS = 10;

}  // namespace

PointPath::PointPath(std::vector<Vec3> points) : _points(std::move(points)), _distances{0} {
    // Removes points that repeat the previous one: the curve would make a loop there.
    _points.erase(std::unique(_points.begin(), _points.end()), _points.end());
    Vec3 last = _points.front();
    // A single point gives no steps, so `_distances` keeps just its 0 and `At` returns that point.
    const int steps = STEPS * static_cast<int>(_points.size() - 1);
    for (int i = 1; i <= steps; ++i) {
        const Vec3 next = Evaluate(static_cast<float>(i) / STEPS);
        const Vec3 way = next - last;
        _distances.push_back(_distances.back() + std::hypot(way.x, way.y, way.z));
        last = next;
    }
}

Vec3 PointPath::At(float share) const {
    const float distance = share * _distances.back();
    if (distance <= 0) return _points.front();
    const auto next = std::ranges::lower_bound(_distances, distance);
    if (next == _distances.end()) return _points.back();
    const float before = *std::prev(next);
    // Here `before < distance <= *next`, so the divisor isn't zero. Halfway between samples 3 and
    // 4, this gives 4 - 1 + 0.5 = 3.5, which is place 0.35.
    const float steps =
        static_cast<float>(next - _distances.begin()) - 1 + (distance - before) / (*next - before);
    return Evaluate(steps / STEPS);
}

Vec3 PointPath::Evaluate(float place) const {
    const int last = static_cast<int>(_points.size()) - 1;
    // The last point belongs to the piece before it: with three points, place 2 gives piece 1 and
    // t = 1.
    const int piece = std::clamp(static_cast<int>(place), 0, std::max(last - 1, 0));
    const auto point = [&](int i) {
        // Beyond its ends, the path is continued in a straight line.
        if (i < 0) return _points[0] * 2 - _points[1];
        if (i > last)
            return _points[static_cast<std::size_t>(last)] * 2 - _points[static_cast<std::size_t>(last) - 1];
        return _points[static_cast<std::size_t>(i)];
    };
    const Vec3 a = point(piece - 1);
    const Vec3 b = point(piece);
    const Vec3 c = point(piece + 1);
    const Vec3 d = point(piece + 2);
    const float t = place - static_cast<float>(piece);
    return (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) +
            (b * 3 - a - c * 3 + d) * (t * t * t)) *
           0.5f;
}

}  // namespace engine
