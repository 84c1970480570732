#pragma once

#include <cstddef>
#include <filesystem>
#include <functional>
#include <vector>

/// A stereo recording that sounds are added to.
class Track {
public:
    static constexpr int RATE = 44100;

    /// The sample at this time in seconds. Called for one sample after the other.
    using Wave = std::function<double(double time)>;

    struct Levels {
        double peak = 0;
        double rms = 0;
        /// The step from the last sample to the first, and the greatest one within.
        double seam = 0;
        double greatestStep = 0;
    };

    /// In a loop, what reaches beyond the end goes on at the beginning.
    Track(double seconds, bool loops = false);

    /// `side` goes from -1, left, to 1, right. Both ends of the wave are softened.
    void Add(double start, double length, double side, const Wave& wave);
    /// The echo of a room, for loops: `wet` is its share.
    void AddRoom(double wet);
    /// Makes the loudest sample this loud.
    void SetPeak(double peak);
    /// The same for the average, in which music is compared.
    void SetRms(double rms);

    Levels Measure() const;
    /// As a WAV file, or compressed as an Ogg file. False when it can't be written.
    bool Save(const std::filesystem::path& path) const;

private:
    bool SaveCompressed(const std::filesystem::path& path) const;

    std::vector<double> _samples;
    bool _loops;
};
