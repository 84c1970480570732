#include "engine/canvas/PointerTrack.h"

#include <algorithm>

namespace engine {
namespace {

/// The length of the last part of a movement, from which the speed is calculated.
constexpr double TRACK_SECONDS = 0.1;
/// A finger that hasn't reported a position for this long is resting. Moving fingers report more often.
constexpr double REST_SECONDS = 0.04;
/// Samples that are closer together are joined. They come from systems that report all movements at once,
/// once per frame.
constexpr double SHORTEST_STEP_SECONDS = 0.002;

}  // namespace

void PointerTrack::Add(double time, Vec2 position) {
    std::erase_if(_samples, [time](const Sample& sample) { return time - sample.time > TRACK_SECONDS; });
    if (!_samples.empty() && time - _samples.back().time < SHORTEST_STEP_SECONDS)
        _samples.back().position = position;
    else
        _samples.push_back({time, position});
}

/// Fits a parabola to the movement, or a line if there are only two samples, and returns its slope at the
/// end. An average would be too fast for a finger that has slowed down, and too slow for one that has just
/// started to move.
Vec2 PointerTrack::VelocityAt(double time) const {
    if (_samples.size() < 2 || time - _samples.back().time > REST_SECONDS) return {};
    const Sample& last = _samples.back();
    const Vec2 way = last.position - _samples.front().position;
    const auto seconds = static_cast<float>(last.time - _samples.front().time);
    if (_samples.size() == 2) return way / seconds;

    // A least-squares fit of v * t + a * t^2 + c, with t from -1 to 0.
    double t1 = 0, t2 = 0, t3 = 0, t4 = 0;
    Vec2 p0, p1, p2;
    for (const Sample& sample : _samples) {
        const double t = (sample.time - last.time) / seconds;
        const Vec2 position = sample.position - last.position;
        t1 += t;
        t2 += t * t;
        t3 += t * t * t;
        t4 += t * t * t * t;
        p0 = p0 + position;
        p1 = p1 + position * static_cast<float>(t);
        p2 = p2 + position * static_cast<float>(t * t);
    }
    const auto count = static_cast<double>(_samples.size());
    const double tt = t2 - t1 * t1 / count;
    const double tq = t3 - t1 * t2 / count;
    const double qq = t4 - t2 * t2 / count;
    Vec2 velocity;
    for (const int axis : {0, 1}) {
        const double tp = p1[axis] - t1 * p0[axis] / count;
        const double qp = p2[axis] - t2 * p0[axis] / count;
        const auto slope = static_cast<float>((tp * qq - qp * tq) / (tt * qq - tq * tq));
        // A finger that turns back at the end was only slowing down, so its speed is 0.
        if (slope * way[axis] > 0) velocity[axis] = slope / seconds;
    }
    return velocity;
}

}  // namespace engine
