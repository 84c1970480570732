#pragma once

#include <cstdint>
#include <filesystem>
#include <future>
#include <memory>
#include <string>

#include "engine/audio/Sound.h"

namespace engine {

class Mixer;

/// Plays the mixer's samples on the host's speakers. Without a sound device, the samples are discarded.
class AudioDevice {
public:
    AudioDevice(Mixer& mixer, bool isSilent);
    ~AudioDevice();
    AudioDevice(const AudioDevice&) = delete;
    AudioDevice& operator=(const AudioDevice&) = delete;

    /// Opens the device again if the system has closed it, such as when its sound server restarts. Call this
    /// in every frame.
    void Restore();
    /// Whether the device is being opened again. Until it is open, it takes no samples from the mixer.
    bool IsOpening() const { return _opening.valid(); }

    /// Reads a .wav file of any format that SDL supports, or a stereo .ogg file with the mixer's sample rate.
    /// Throws a DataError if the file can't be read.
    static std::shared_ptr<const Sound> ReadSound(const std::filesystem::path& path);

private:
    /// Replaces the device on another thread, because opening it can take half a minute while the sound
    /// server is starting.
    void Reopen(const std::string& driver);

    Mixer& _mixer;
    /// The SDL id of the open device, or 0 if there is none.
    std::uint32_t _id = 0;
    /// The SDL driver that was chosen at the start. Empty if the game is silent or had no sound device then.
    std::string _driver;
    /// Whether another driver is used until the chosen one works again.
    bool _isLost = false;
    /// When to try again to open a lost device, in milliseconds of SDL's clock.
    std::uint64_t _nextTry = 0;
    /// The id of the device that is being opened. Until it is open, `_id` is outdated.
    std::future<std::uint32_t> _opening;
};

}  // namespace engine
