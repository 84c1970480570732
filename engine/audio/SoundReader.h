#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/audio/Sound.h"

namespace engine {

/// Reads a recording frame by frame. When looping, it plays all given recordings in turn, forever.
class SoundReader {
public:
    using Frame = std::array<float, 2>;
    using Sounds = std::vector<std::shared_ptr<const Sound>>;

    SoundReader(const Sounds& sounds, bool loops);
    ~SoundReader();
    SoundReader(const SoundReader&) = delete;
    SoundReader& operator=(const SoundReader&) = delete;

    /// Returns false at the end.
    bool Next(Frame& frame) {
        if (_next == _end && !Refill()) return false;
        frame = {_next[0], _next[1]};
        _next += 2;
        return true;
    }

private:
    class Recording;

    bool Refill();
    std::size_t StartNext();

    const bool _loops;
    std::vector<std::unique_ptr<Recording>> _recordings;
    std::size_t _current = 0;
    std::vector<float> _samples;
    const float* _next = nullptr;
    const float* _end = nullptr;
};

}  // namespace engine
