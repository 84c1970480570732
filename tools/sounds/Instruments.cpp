/*
 * Builds notes as functions that give one sample for a time in seconds. Sustained instruments add
 * up overtones into a table once, then read it at a phase that carries the vibrato, and share one
 * curve for the rise and fade. Plucked ones run a decaying loop of samples; percussion is made of
 * fading sines and filtered noise. Waves with a loop or noise keep their state behind a shared
 * pointer, so they must be sampled once per step of Track::RATE, in order, and copies advance the
 * same state.
 */
#include "tools/sounds/Instruments.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <numbers>
#include <numeric>
#include <random>

namespace {

/// The highest overtone in Hz. Higher ones would only hiss on a phone.
constexpr double HIGHEST = 9000;

double Random(std::minstd_rand& random) {
    return static_cast<double>(random()) / std::minstd_rand::max() * 2 - 1;
}

/// One period of a waveform. `strength` returns the amplitude of an overtone from its number and frequency.
class Tone {
public:
    template <class Strength>
    Tone(double frequency, const Strength& strength) : _turn(SIZE + 1) {
        double sum = 0;
        // At 440 Hz this adds 20 overtones, the last at 8800 Hz. At least one must fit, since the
        // table is divided by the root of the summed squares, which gives tones of different pitch
        // the same power.
        for (int i = 1; frequency * i < HIGHEST; ++i) {
            const double part = strength(i, frequency * i);
            sum += part * part;
            // The extra sample at SIZE repeats the first one, so that At can read past the last
            // step without wrapping.
            for (std::size_t at = 0; at <= SIZE; ++at)
                _turn[at] += part * std::sin(TURN * i * static_cast<double>(at) / SIZE);
        }
        for (double& sample : _turn) sample /= std::sqrt(sum);
    }
    double At(double turns) const {
        // Only the fraction of a turn counts, and floor makes that work for negative phases too:
        // -0.37 becomes 0.63, place 645.12, which is 12% of the way from sample 645 to 646.
        const double place = (turns - std::floor(turns)) * SIZE;
        const auto at = static_cast<std::size_t>(place);
        return _turn[at] + (_turn[at + 1] - _turn[at]) * (place - static_cast<double>(at));
    }

private:
    static constexpr std::size_t SIZE = 1024;
    std::vector<double> _turn;
};

/// A plucked string: a loop of samples that gets smoother and quieter with each pass. `place` is where the
/// string is plucked, from 0 to 1; it sounds brighter near an end.
Track::Wave String(double frequency, unsigned seed, double place, double decay) {
    struct State {
        std::vector<double> round;
        std::size_t at = 0;
        double filtered = 0;
        double delayed = 0;
        double last = 0;
    };
    // Averaging two neighbouring samples delays the loop by half a sample, so that half is taken
    // off the period.
    const double length = Track::RATE / frequency - 0.5;
    // An all-pass filter delays the loop by the missing fraction of a sample.
    const double whole = std::floor(length - 0.2);
    // Lies between 0.2 and 1.2, which keeps `pass` well below 1. A length of 100.1 gives 99 whole
    // samples and a rest of 1.1; with a rest near 0 the all-pass filter itself would ring.
    const double rest = length - whole;
    const double pass = (1 - rest) / (1 + rest);
    // The factor per pass that leaves a thousandth after `decay` seconds: 440 Hz over 2.2 s makes
    // 968 passes, each keeping about 0.9929.
    const double keep = std::pow(0.001, 1 / (decay * frequency));

    const auto state = std::make_shared<State>();
    state->round.resize(static_cast<std::size_t>(whole));
    // The generator treats seed 0 like seed 1, so without the shift these two would sound the
    // same.
    std::minstd_rand random(seed + 1);
    double nail = 0;
    for (std::size_t i = 0; i < state->round.size(); ++i) {
        const double at = static_cast<double>(i) / whole;
        nail += (Random(random) - nail) * 0.3;
        state->round[i] = (at < place ? at / place : (1 - at) / (1 - place)) + 0.25 * nail;
    }
    // The averaging lets a constant offset through and it would linger, so it is removed before
    // the power is measured.
    const double mean = std::accumulate(state->round.begin(), state->round.end(), 0.0) / whole;
    double power = 1e-9;
    for (double& sample : state->round) {
        sample -= mean;
        power += sample * sample;
    }
    for (double& sample : state->round) sample *= std::sqrt(whole / power) * 0.6;
    state->last = state->filtered = state->delayed = state->round.back();

    return [=](double) {
        double& sample = state->round[state->at];
        const double out = sample;
        const double smooth = keep * 0.5 * (out + state->last);
        state->last = out;
        state->filtered = pass * (smooth - state->filtered) + state->delayed;
        // Must follow the filter step, which still needs the previous smoothed value.
        state->delayed = smooth;
        sample = state->filtered;
        state->at = (state->at + 1) % state->round.size();
        return out;
    };
}

/// The volume of a held note: rises within `attack` seconds and fades after `length`.
double Held(double time, double attack, double length) {
    const double up = std::min(time / attack, 1.0);
    const double down = std::clamp(1 - (time - length) / RELEASE, 0.0, 1.0);
    // Halfway through the attack the volume is already 0.75; halfway through RELEASE it is down to
    // 0.25. The product lets a note shorter than its attack fade without a jump.
    return up * (2 - up) * down * down;
}

double Near(double frequency, double center, double width) {
    const double way = (frequency - center) / width;
    return 1 / (1 + way * way);
}

/// The number of periods up to `time`, with a vibrato that sets in slowly.
double Turns(double frequency, double time, double depth, double offset) {
    const double onset = std::min(time / 0.5, 1.0);
    // Dividing by TURN * 5.2 makes `depth` the relative swing of the frequency: 440 Hz with a
    // depth of 0.005 wavers by 2.2 Hz once the onset is over.
    return frequency * time +
           frequency * depth * onset / (TURN * 5.2) * std::sin(TURN * (5.2 * time + offset));
}

}  // namespace

double Pitch(double key) {
    return 440 * std::exp2((key - 69) / 12);
}

Track::Wave Bell(double frequency, double decay, double brightness) {
    return [=](double t) {
        return std::sin(TURN * frequency * t) * std::exp(-t / decay) +
               brightness * std::sin(TURN * frequency * 2 * t) * std::exp(-t / decay * 2) +
               brightness * 0.5 * std::sin(TURN * frequency * 4.01 * t) * std::exp(-t / decay * 5);
    };
}

Track::Wave Noise(unsigned seed, const Track::Wave& frequency, double width, const Track::Wave& volume) {
    struct State {
        std::minstd_rand random;
        double low = 0;
        double band = 0;
    };
    return [=, state = std::make_shared<State>(State{std::minstd_rand(seed)})](double t) {
        const double f = 2 * std::sin(std::numbers::pi * frequency(t) / Track::RATE);
        state->low += f * state->band;
        // Uses the `low` just updated; with the old one the filter could build up when `f` exceeds
        // `width`. A smaller width rings louder, which the factor `width` in the result evens out.
        state->band += f * (Random(state->random) - state->low - width * state->band);
        return state->band * width * volume(t);
    };
}

Track::Wave Lute(double frequency, double, unsigned seed) {
    return String(frequency, seed, 0.12, 2.2);
}

Track::Wave Harp(double frequency, double, unsigned seed) {
    return String(frequency, seed, 0.3, 3.6);
}

Track::Wave Pizzicato(double frequency, double, unsigned seed) {
    return String(frequency, seed, 0.4, 0.7);
}

Track::Wave Glockenspiel(double frequency, double, unsigned) {
    return Bell(frequency, 0.5, 0.2);
}

Track::Wave Recorder(double frequency, double length, unsigned seed) {
    const Tone tone(frequency, [](int i, double) {
        return i == 1 ? 1 : i == 2 ? 0.1 : i == 3 ? 0.14 : 0.03 / i;
    });
    const auto breath = Noise(
        seed + 1, [=](double) { return std::min(frequency * 2, 5000.0); }, 0.5,
        [](double t) { return 0.05 + 0.3 * std::exp(-t / 0.03); });
    return [=](double t) {
        return Held(t, 0.05, length) * (tone.At(Turns(frequency, t, 0.006, 0)) + breath(t));
    };
}

Track::Wave Krummhorn(double frequency, double length, unsigned) {
    const Tone tone(frequency, [](int i, double f) {
        return (i % 2 ? 1 : 0.45) * (0.12 + Near(f, 520, 220) + 0.5 * Near(f, 1300, 350)) / std::sqrt(i);
    });
    return [=](double t) { return Held(t, 0.02, length) * tone.At(Turns(frequency, t, 0.004, 0)); };
}

Track::Wave Viols(double frequency, double length, unsigned seed) {
    const Tone tone(frequency, [](int i, double f) { return 1.0 / i / (1 + f / 1800); });
    const double offset = seed % 7 / 7.0;
    return [=](double t) {
        // Two voices 0.3% apart beat slowly against each other, about 1.3 times a second at 440
        // Hz.
        return 0.7 * Held(t, 0.28, length) *
               (tone.At(Turns(frequency * 1.0015, t, 0.005, offset)) +
                tone.At(Turns(frequency * 0.9985, t, 0.005, offset + 0.4) + 0.3));
    };
}

Track::Wave Horn(double frequency, double length, unsigned) {
    const Tone dark(frequency, [](int i, double f) { return 1.0 / (i * i) / (1 + f / 900); });
    const Tone bright(frequency, [](int i, double f) { return 1.0 / i / (1 + f / 1500); });
    return [=](double t) {
        const double turns = Turns(frequency, t, 0.003, 0);
        // Starts at 0.25, peaks near 0.74 after 0.06 s and sinks back, so the attack is the
        // brightest part. Both tables are read at the same phase, so their overtones add up
        // instead of cancelling.
        const double shine = 0.25 + 0.55 * std::min(t / 0.06, 1.0) * std::exp(-t / 0.5);
        return Held(t, 0.045, length) * (dark.At(turns) * (1 - shine) + bright.At(turns) * shine);
    };
}

Track::Wave Choir(double frequency, double length, unsigned seed) {
    const Tone tone(frequency, [](int i, double f) {
        return (Near(f, 650, 160) + 0.55 * Near(f, 1080, 180) + 0.12 * Near(f, 2600, 300) + 0.05) /
               std::sqrt(i);
    });
    const double offset = seed % 5 / 5.0;
    return [=](double t) {
        double sum = 0;
        for (const double voice : {-1.0, 0.0, 1.0})
            sum +=
                tone.At(Turns(frequency * (1 + 0.003 * voice), t, 0.008, offset + voice / 3) + voice * 0.37);
        return 0.55 * Held(t, 0.22, length) * sum;
    };
}

Track::Wave Drum(double size, double, unsigned seed) {
    const auto skin = Noise(
        seed + 3, [=](double) { return 420 / size; }, 0.9,
        [](double t) { return 0.7 * std::exp(-t / 0.02); });
    return [=](double t) {
        // For size 1 the pitch drops from about 108 Hz to 62 Hz. This is the integral of that
        // pitch, as a phase has to be.
        const double turns = (62 * t + 1.6 * (1 - std::exp(-t / 0.035))) / size;
        return std::sin(TURN * turns) * std::exp(-t / (0.16 * size)) + skin(t);
    };
}

Track::Wave Rim(double size, double, unsigned seed) {
    const auto skin = Noise(
        seed + 5, [=](double) { return 1500 / size; }, 0.6, [](double t) { return std::exp(-t / 0.014); });
    return [=](double t) { return 0.6 * std::sin(TURN * 310 / size * t) * std::exp(-t / 0.02) + skin(t); };
}

Track::Wave Tambourine(double size, double, unsigned seed) {
    return Noise(
        seed + 7, [=](double) { return 6800 / size; }, 0.5,
        [](double t) {
            return std::min(t / 0.004, 1.0) * (std::exp(-t / 0.03) + 0.25 * std::exp(-t / 0.12));
        });
}
