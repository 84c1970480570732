#pragma once

#include <cstddef>
#include <string>
#include <vector>

namespace engine {

/// A recording, ready to be mixed.
struct Sound {
    static constexpr int RATE = 44100;

    /// Left and right in turns.
    std::vector<float> samples;
    /// Long recordings stay as they are in their Ogg file and have no samples: the mixer decodes what it is
    /// about to play.
    std::string oggFile;
    std::size_t frameCount = 0;

    double Seconds() const { return static_cast<double>(frameCount) / RATE; }
};

}  // namespace engine
