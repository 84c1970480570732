#pragma once

#include <cstddef>
#include <filesystem>
#include <functional>
#include <vector>

/// A stereo recording to which sounds can be added.
class Track {
public:
    static constexpr int RATE = 44100;

    /// Returns the sample at `time`, in seconds. Called for each sample in order.
    using Wave = std::function<double(double time)>;

    struct Levels {
        double peak = 0;
        double rms = 0;
        /// The step from the last sample to the first, and the greatest step between any two neighbours. A
        /// loop clicks if `seam` is much larger than `greatestStep`.
        double seam = 0;
        double greatestStep = 0;
    };

    /// If `loops` is true, sounds that reach beyond the end continue at the beginning.
    Track(double seconds, bool loops = false);

    /// Adds a sound. `side` goes from -1 (left) to 1 (right). The start and the end are faded to avoid
    /// clicks.
    void Add(double start, double length, double side, const Wave& wave);
    /// Adds reverberation to a loop. `wet` is its strength, as a fraction of the music's.
    void AddReverb(double wet);
    /// Scales the recording to this peak level.
    void SetPeak(double peak);
    /// Scales the recording to this average level, which decides how loud music seems.
    void SetRms(double rms);

    Levels Measure() const;
    /// Saves an Ogg Vorbis file if the name ends with ".ogg", otherwise a WAV file. False if it can't be
    /// written.
    bool Save(const std::filesystem::path& path) const;

private:
    bool SaveCompressed(const std::filesystem::path& path) const;

    std::vector<double> _samples;
    bool _loops;
};
