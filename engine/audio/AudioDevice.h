#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>

#include "engine/audio/Sound.h"

namespace engine {

class Mixer;

/// Takes samples from the mixer to the host's loudspeaker. Where there is none, nobody hears them.
class AudioDevice {
public:
    AudioDevice(Mixer& mixer, bool isSilent);
    ~AudioDevice();
    AudioDevice(const AudioDevice&) = delete;
    AudioDevice& operator=(const AudioDevice&) = delete;

    /// Any .wav that the host knows, or a stereo .ogg of the mixer's rate. Throws a DataError when it can't
    /// be read.
    static std::shared_ptr<const Sound> ReadSound(const std::filesystem::path& path);

private:
    /// 0 when there is none.
    std::uint32_t _id = 0;
};

}  // namespace engine
