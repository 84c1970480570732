#pragma once

#include <cstddef>
#include <vector>

namespace engine {

/// A recording, ready to be mixed.
struct Sound {
    static constexpr int RATE = 44100;

    /// Left and right in turns.
    std::vector<float> samples;

    std::size_t FrameCount() const { return samples.size() / 2; }
    double Seconds() const { return static_cast<double>(FrameCount()) / RATE; }
};

}  // namespace engine
