#pragma once

#include <cstdint>
#include <filesystem>
#include <future>
#include <memory>
#include <string>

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

    /// Opens the device again if the system has closed it, such as when its sound server restarts. Call this
    /// in every frame.
    void Restore();

    /// Any .wav that the host knows, or a stereo .ogg of the mixer's rate. Throws a DataError when it can't
    /// be read.
    static std::shared_ptr<const Sound> ReadSound(const std::filesystem::path& path);

private:
    /// Replaces the device on another thread, because a sound server that is only just starting can hold this
    /// up for half a minute.
    void Reopen(const std::string& driver);

    Mixer& _mixer;
    /// 0 when there is none.
    std::uint32_t _id = 0;
    /// The SDL driver that was chosen at the start.
    std::string _driver;
    /// Whether another driver stands in for it.
    bool _isLost = false;
    /// When to try again to open a lost device, in SDL's milliseconds.
    std::uint64_t _nextTry = 0;
    /// The id of the device that is being opened.
    std::future<std::uint32_t> _opening;
};

}  // namespace engine
