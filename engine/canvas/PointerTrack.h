#pragma once

#include <vector>

#include "engine/core/Math.h"

namespace engine {

/// The latest positions of a finger, used to calculate its speed when it lifts. Positions are in screen
/// pixels.
class PointerTrack {
public:
    void Clear() { _samples.clear(); }
    void Add(double time, Vec2 position);
    /// Returns the speed in pixels per second. Zero if the finger has rested since its last movement.
    Vec2 VelocityAt(double time) const;

private:
    struct Sample {
        double time;
        Vec2 position;
    };

    std::vector<Sample> _samples;
};

}  // namespace engine
