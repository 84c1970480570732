#pragma once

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

    /// Any format that the host knows. Throws a DataError when it can't be read. Works only while there is a
    /// device.
    static std::shared_ptr<const Sound> ReadSound(const std::filesystem::path& path);

private:
    bool _isOpen = false;
};

}  // namespace engine
