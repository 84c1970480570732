#pragma once

#include <atomic>
#include <memory>
#include <mutex>
#include <span>
#include <vector>

#include "engine/audio/SoundReader.h"

namespace engine {

/// The sound of one playing event in the mixer. The main thread controls its volume and pitch while it plays.
struct Voice {
    Voice(const SoundReader::Sounds& sounds, bool loops) : reader(sounds, loops) {}

    std::atomic<float> volume = 1;
    std::atomic<float> pitch = 1;
    /// Whether the voice fades out within the next buffer and then ends.
    std::atomic<bool> isEnding = false;
    std::atomic<bool> isDone = false;

    // While the voice plays, only the mixer uses the following fields.
    SoundReader reader;
    /// The playback position is between these two frames, at the fraction `share` of the way.
    SoundReader::Frame from{};
    SoundReader::Frame to{};
    double share = 2;
    /// The volume at the end of the last buffer.
    float level = 0;
};

/// Mixes all voices for the audio device.
class Mixer {
public:
    /// Plays the voice. If it has ended before, it continues where it was.
    void Add(std::shared_ptr<Voice> voice);
    /// Frees the voices that are done.
    void Clean();
    /// Pausing fades out all voices and keeps their positions. Afterwards, they fade in again from there.
    void SetPaused(bool isPaused) { _isPaused = isPaused; }

    /// Fills the buffer with the next samples: interleaved stereo. The device calls this on its own thread.
    void Mix(std::span<float> output);

private:
    std::mutex _mutex;
    std::vector<std::shared_ptr<Voice>> _voices;
    std::atomic<bool> _isPaused = false;
    /// The volume of everything. 0 while paused.
    float _level = 1;
};

}  // namespace engine
