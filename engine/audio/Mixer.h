#pragma once

#include <atomic>
#include <memory>
#include <mutex>
#include <span>
#include <vector>

#include "engine/audio/SoundReader.h"

namespace engine {

/// What one event lets be heard, on its way to the loudspeaker. The main thread steers it while it plays.
struct Voice {
    Voice(const SoundReader::Sounds& sounds, bool loops) : reader(sounds, loops) {}

    std::atomic<float> volume = 1;
    std::atomic<float> pitch = 1;
    /// Ends it as soon as it can no longer be heard.
    std::atomic<bool> isEnding = false;
    std::atomic<bool> isDone = false;

    // The mixer's own.
    SoundReader reader;
    /// It is between these two frames; how far on the way is `share`.
    SoundReader::Frame from{};
    SoundReader::Frame to{};
    double share = 2;
    /// How loud it was last.
    float level = 0;
};

/// Adds up the voices for the audio device.
class Mixer {
public:
    void Add(std::shared_ptr<Voice> voice);
    /// Frees the voices that are done.
    void Clean();
    /// Fades out, and stands still until it goes on from there.
    void SetPaused(bool isPaused) { _isPaused = isPaused; }

    /// Fills the stretch with the next samples, left and right in turns. The device calls it on its own
    /// thread.
    void Mix(std::span<float> output);

private:
    std::mutex _mutex;
    std::vector<std::shared_ptr<Voice>> _voices;
    std::atomic<bool> _isPaused = false;
    /// Of everything: 0 while paused.
    float _level = 1;
};

}  // namespace engine
