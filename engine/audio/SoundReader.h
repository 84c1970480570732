#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/audio/Sound.h"

namespace engine {

class OggStream;

/// Gives a recording frame by frame, and again from the beginning when it loops.
class SoundReader {
public:
    using Frame = std::array<float, 2>;

    SoundReader(std::shared_ptr<const Sound> sound, bool loops);
    ~SoundReader();
    SoundReader(const SoundReader&) = delete;
    SoundReader& operator=(const SoundReader&) = delete;

    /// False at the end.
    bool Next(Frame& frame) {
        if (_next == _end && !Refill()) return false;
        frame = {_next[0], _next[1]};
        _next += 2;
        return true;
    }

private:
    bool Refill();
    std::size_t Decode();

    const std::shared_ptr<const Sound> _sound;
    const bool _loops;
    /// What has been decoded, where it isn't there already.
    std::unique_ptr<OggStream> _stream;
    std::vector<float> _decoded;
    const float* _next = nullptr;
    const float* _end = nullptr;
    bool _hasBegun = false;
};

}  // namespace engine
