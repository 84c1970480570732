#pragma once

#include <cstddef>
#include <string>
#include <vector>

namespace engine {

/// A recording, ready to be mixed.
struct Sound {
    static constexpr int RATE = 44100;

    /// Interleaved stereo: left, right, left, right...
    std::vector<float> samples;
    /// The content of an Ogg file; empty for other recordings. An Ogg recording has no `samples`: the mixer
    /// decodes the file while it plays.
    std::string oggFile;
    std::size_t frameCount = 0;

    double Seconds() const { return static_cast<double>(frameCount) / RATE; }
};

}  // namespace engine
