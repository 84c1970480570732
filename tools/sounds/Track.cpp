#include "tools/sounds/Track.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <fstream>
#include <numbers>

namespace {

constexpr double SOFT_START = 0.002;
constexpr double SOFT_END = 0.015;

void Put(std::ofstream& file, std::uint32_t value, int bytes) {
    for (int i = 0; i < bytes; ++i) file.put(static_cast<char>(value >> (8 * i) & 0xFF));
}

}  // namespace

Track::Track(double seconds, bool loops)
    : _samples(static_cast<std::size_t>(std::lround(seconds * RATE)) * 2), _loops(loops) {}

void Track::Add(double start, double length, double side, const Wave& wave) {
    const double angle = (side + 1) * std::numbers::pi / 4;
    const std::size_t count = _samples.size() / 2;
    const auto first = static_cast<std::size_t>(std::lround(start * RATE));
    const auto frames = static_cast<std::size_t>(std::lround(length * RATE));
    for (std::size_t i = 0; i < frames; ++i) {
        std::size_t at = first + i;
        if (at >= count) {
            if (!_loops) return;
            at %= count;
        }
        const double time = static_cast<double>(i) / RATE;
        const double edge = std::min({1.0, time / SOFT_START, (length - time) / SOFT_END});
        const double value = wave(time) * std::max(edge, 0.0);
        _samples[at * 2] += value * std::cos(angle);
        _samples[at * 2 + 1] += value * std::sin(angle);
    }
}

void Track::SetPeak(double peak) {
    const double factor = peak / std::max(Measure().peak, 1e-9);
    for (double& sample : _samples) sample *= factor;
}

Track::Levels Track::Measure() const {
    Levels levels;
    double squares = 0;
    for (std::size_t i = 0; i < _samples.size(); ++i) {
        levels.peak = std::max(levels.peak, std::abs(_samples[i]));
        squares += _samples[i] * _samples[i];
        if (i >= 2)
            levels.greatestStep = std::max(levels.greatestStep, std::abs(_samples[i] - _samples[i - 2]));
    }
    levels.rms = std::sqrt(squares / static_cast<double>(_samples.size()));
    for (std::size_t side = 0; side < 2; ++side)
        levels.seam = std::max(levels.seam, std::abs(_samples[side] - _samples[_samples.size() - 2 + side]));
    return levels;
}

bool Track::Save(const std::filesystem::path& path) const {
    std::ofstream file(path, std::ios::binary);
    const auto size = static_cast<std::uint32_t>(_samples.size() * 2);
    file << "RIFF";
    Put(file, 36 + size, 4);
    file << "WAVEfmt ";
    Put(file, 16, 4);
    Put(file, 1, 2);
    Put(file, 2, 2);
    Put(file, RATE, 4);
    Put(file, RATE * 4, 4);
    Put(file, 4, 2);
    Put(file, 16, 2);
    file << "data";
    Put(file, size, 4);
    for (const double sample : _samples)
        Put(file, static_cast<std::uint32_t>(std::lround(std::clamp(sample, -1.0, 1.0) * 32767)), 2);
    file.close();
    return file.good();
}
