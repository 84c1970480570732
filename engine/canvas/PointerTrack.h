#pragma once

#include <vector>

#include "engine/core/Math.h"

namespace engine {

/// Where a finger has been lately, to tell how fast it was when it let go. Positions are screen pixels.
class PointerTrack {
public:
    void Clear() { _samples.clear(); }
    void Add(double time, Vec2 position);
    /// In pixels a second. None if it has rested since.
    Vec2 VelocityAt(double time) const;

private:
    struct Sample {
        double time;
        Vec2 position;
    };

    std::vector<Sample> _samples;
};

}  // namespace engine
