#include <array>
#include <cmath>
#include <cstdio>
#include <fstream>
#include <memory>
#include <numbers>
#include <random>
#include <string>

#include "tools/sounds/Track.h"

namespace {

constexpr double TURN = 2 * std::numbers::pi;

/// Keys of a piano; 60 is the middle C.
double Pitch(double key) {
    return 440 * std::exp2((key - 69) / 12);
}

/// A soft mallet on wood or glass: higher partials fade sooner.
Track::Wave Bell(double frequency, double decay, double brightness = 0.35) {
    return [=](double t) {
        return std::sin(TURN * frequency * t) * std::exp(-t / decay) +
               brightness * std::sin(TURN * frequency * 2 * t) * std::exp(-t / decay * 2) +
               brightness * 0.5 * std::sin(TURN * frequency * 4.01 * t) * std::exp(-t / decay * 5);
    };
}

/// Noise around a frequency that may glide, shaped by a volume over time.
Track::Wave Noise(unsigned seed, const Track::Wave& frequency, double width, const Track::Wave& volume) {
    struct State {
        std::minstd_rand random;
        double low = 0;
        double band = 0;
    };
    return [=, state = std::make_shared<State>(State{std::minstd_rand(seed)})](double t) {
        const double input = static_cast<double>(state->random()) / std::minstd_rand::max() * 2 - 1;
        const double f = 2 * std::sin(std::numbers::pi * frequency(t) / Track::RATE);
        state->low += f * state->band;
        state->band += f * (input - state->low - width * state->band);
        return state->band * width * volume(t);
    };
}

/// A die's edge on the table.
void Knock(Track& track, double start, double frequency, double volume, double side, unsigned seed) {
    track.Add(start, 0.12, side, [=](double t) {
        return volume * (std::sin(TURN * frequency * t) * std::exp(-t / 0.014) +
                         0.5 * std::sin(TURN * frequency * 1.83 * t) * std::exp(-t / 0.008));
    });
    track.Add(start, 0.05, side,
              Noise(
                  seed, [=](double) { return frequency * 2.2; }, 0.7,
                  [=](double t) { return volume * 1.2 * std::exp(-t / 0.006); }));
}

Track Tap() {
    Track track(0.09);
    // The phase of a pitch that falls from 780 to 420 Hz.
    track.Add(0, 0.09, 0, [](double t) {
        return std::sin(TURN * (420 * t + 360 * 0.015 * (1 - std::exp(-t / 0.015)))) * std::exp(-t / 0.022);
    });
    return track;
}

Track Toggle() {
    Track track(0.2);
    track.Add(0, 0.1, 0, Bell(Pitch(76), 0.025));
    track.Add(0.055, 0.145, 0, Bell(Pitch(81), 0.04));
    return track;
}

Track Reward() {
    Track track(1.5);
    constexpr std::array KEYS{72, 76, 79, 84, 88};
    for (std::size_t i = 0; i < KEYS.size(); ++i) {
        const double start = 0.085 * static_cast<double>(i);
        track.Add(start, 1.5 - start, -0.4 + 0.2 * static_cast<double>(i), Bell(Pitch(KEYS[i]), 0.32));
    }
    return track;
}

Track DiceRoll(unsigned seed) {
    Track track(0.95);
    std::minstd_rand random(seed);
    std::uniform_real_distribution<double> chance(0, 1);
    for (double at = 0; at < 0.8; at += 0.028 + 0.05 * at + 0.03 * chance(random))
        Knock(track, at, 900 + 900 * chance(random), (0.5 + 0.5 * chance(random)) * (1 - 0.5 * at),
              chance(random) - 0.5, seed * 100 + random() % 100);
    return track;
}

Track DiceLand(unsigned seed) {
    Track track(0.4);
    const double frequency = 560 + 60 * seed;
    track.Add(0, 0.2, 0, [](double t) { return 0.7 * std::sin(TURN * 150 * t) * std::exp(-t / 0.035); });
    Knock(track, 0, frequency, 1, 0, seed * 7 + 1);
    Knock(track, 0.09 + 0.012 * seed, frequency * 1.3, 0.45, 0.1, seed * 7 + 2);
    Knock(track, 0.16 + 0.015 * seed, frequency * 1.4, 0.2, 0.15, seed * 7 + 3);
    return track;
}

Track Coin(unsigned seed) {
    Track track(0.55);
    const double frequency = 2050 + 190 * seed;
    // Uneven partials make it metal.
    constexpr std::array PARTIALS{1.0, 1.52, 2.41, 3.17};
    for (const double start : {0.0, 0.06})
        for (const double partial : PARTIALS)
            track.Add(start, 0.55 - start, 0, [=](double t) {
                return (start > 0 ? 1 : 0.6) / partial * std::sin(TURN * frequency * partial * t) *
                       std::exp(-t * partial / 0.13);
            });
    return track;
}

Track Error() {
    Track track(0.42);
    track.Add(0, 0.2, 0, Bell(Pitch(58), 0.08, 0.5));
    track.Add(0.13, 0.29, 0, Bell(Pitch(54), 0.1, 0.5));
    return track;
}

/// The town bell, and an answer from afar.
Track Start() {
    Track track(3);
    constexpr std::array KEYS{48, 60, 67, 72, 76, 79};
    for (std::size_t i = 0; i < KEYS.size(); ++i) {
        const double start = 0.14 * static_cast<double>(i);
        track.Add(start, 3 - start, -0.5 + 0.2 * static_cast<double>(i), Bell(Pitch(KEYS[i]), 0.6, 0.25));
    }
    return track;
}

Track Whoosh() {
    Track track(0.5);
    const auto rise = [](double t) { return std::sin(std::numbers::pi * std::sqrt(t / 0.5)); };
    track.Add(0, 0.5, 0,
              Noise(
                  5, [=](double t) { return 350 + 1900 * rise(t); }, 0.5,
                  [=](double t) { return rise(t) * rise(t); }));
    return track;
}

/// A weapon through the air, while the hero leaps.
Track Swing() {
    Track track(0.56);
    const auto rise = [](double t) {
        return t < 0.46 ? std::pow(t / 0.46, 3) : std::exp(-(t - 0.46) / 0.02);
    };
    track.Add(0, 0.56, 0,
              Noise(
                  11, [=](double t) { return 300 + 2600 * rise(t); }, 0.6, rise));
    return track;
}

/// Something soft is hit by something hard.
Track Blow(unsigned seed) {
    Track track(0.32);
    track.Add(0, 0.32, 0, [=](double t) {
        return std::sin(TURN * (70 * t + (3.2 + 0.3 * seed) * (1 - std::exp(-t / 0.03)))) *
               std::exp(-t / 0.07);
    });
    track.Add(0, 0.12, 0,
              Noise(
                  seed * 13, [](double t) { return 2400 * std::exp(-t / 0.03) + 300; }, 0.8,
                  [](double t) { return 1.1 * std::exp(-t / 0.022); }));
    return track;
}

/// A weapon on a shield's iron.
Track Clang() {
    Track track(0.9);
    constexpr std::array PARTIALS{1.0, 1.47, 2.09, 2.56, 3.39, 4.08};
    for (const double partial : PARTIALS)
        track.Add(0, 0.9, 0, [=](double t) {
            return 0.6 / partial * std::sin(TURN * 410 * partial * t) *
                   std::exp(-t * std::sqrt(partial) / 0.2);
        });
    track.Add(0, 0.08, 0,
              Noise(
                  17, [](double) { return 3200; }, 0.9, [](double t) { return std::exp(-t / 0.012); }));
    return track;
}

/// A short "ha!": a voice with the two resonances of an open mouth.
Track Shout(double pitch, double size, unsigned seed) {
    Track track(0.34);
    const auto volume = [](double t) {
        return std::min(t / 0.025, 1.0) * std::exp(-std::max(t - 0.09, 0.0) / 0.06);
    };
    track.Add(0, 0.34, 0, [=](double t) {
        const double phase = TURN * (pitch * t + pitch * 0.02 * (1 - std::exp(-t / 0.05)));
        double sum = 0;
        for (int i = 1; i <= 18; ++i) {
            const double frequency = pitch * i;
            const auto near = [=](double center, double width) {
                const double way = (frequency - center * size) / width;
                return 1 / (1 + way * way);
            };
            sum += (near(780, 130) + 0.6 * near(1250, 170) + 0.15 * near(2700, 300)) * std::sin(phase * i);
        }
        return 0.4 * sum * volume(t);
    });
    track.Add(0, 0.09, 0,
              Noise(
                  seed, [=](double) { return 1500 * size; }, 0.9,
                  [](double t) { return 0.35 * std::exp(-t / 0.03); }));
    return track;
}

/// Eight bars of four beats: a warm pad, a soft bass and a few mallet notes.
Track Music() {
    constexpr double BEAT = 0.75;
    constexpr double BAR = 4 * BEAT;
    struct Bar {
        int bass;
        std::array<int, 4> chord;
        /// One for every half beat; 0 is a rest.
        std::array<int, 8> tune;
    };
    constexpr std::array<Bar, 8> BARS{{
        {41, {57, 60, 64, 67}, {72, 0, 76, 0, 79, 0, 76, 0}},
        {36, {55, 60, 64, 67}, {74, 0, 0, 72, 0, 0, 67, 0}},
        {38, {57, 60, 62, 65}, {69, 0, 72, 0, 74, 0, 77, 0}},
        {43, {55, 59, 62, 67}, {74, 0, 0, 71, 0, 0, 67, 0}},
        {41, {57, 60, 64, 67}, {72, 0, 76, 0, 81, 0, 79, 0}},
        {40, {55, 59, 64, 67}, {76, 0, 0, 74, 0, 0, 71, 0}},
        {38, {57, 60, 65, 69}, {77, 0, 76, 0, 74, 0, 72, 0}},
        {43, {55, 60, 62, 65}, {74, 0, 0, 0, 67, 0, 69, 71}},
    }};
    Track track(BAR * BARS.size(), true);
    for (std::size_t bar = 0; bar < BARS.size(); ++bar) {
        const double start = BAR * static_cast<double>(bar);
        double side = -0.6;
        for (const int key : BARS[bar].chord) {
            const double frequency = Pitch(key);
            track.Add(start, BAR + 1.2, side, [=](double t) {
                const double volume = std::min({1.0, t / 0.9, (BAR + 1.2 - t) / 1.2});
                return 0.11 * volume * volume *
                       (std::sin(TURN * frequency * t) + std::sin(TURN * frequency * 1.003 * t) +
                        0.25 * std::sin(TURN * frequency * 2 * t));
            });
            side += 0.4;
        }
        for (const double beat : {0.0, 2.5})
            track.Add(start + beat * BEAT, 1.4, 0, [bell = Bell(Pitch(BARS[bar].bass), 0.5, 0.3)](double t) {
                return 0.42 * std::min(1.0, t / 0.015) * bell(t);
            });
        for (std::size_t i = 0; i < BARS[bar].tune.size(); ++i) {
            if (BARS[bar].tune[i] == 0) continue;
            track.Add(start + static_cast<double>(i) * BEAT / 2, 1.8, i % 4 < 2 ? -0.3 : 0.3,
                      [bell = Bell(Pitch(BARS[bar].tune[i]), 0.4, 0.2)](double t) { return 0.2 * bell(t); });
        }
    }
    return track;
}

}  // namespace

/// sounds FOLDER: makes the game's sounds, and a list of how loud they are.
int main(int argc, char** argv) {
    if (argc != 2) {
        std::fputs("usage: sounds FOLDER\n", stderr);
        return 2;
    }
    const std::filesystem::path folder = argv[1];
    std::filesystem::create_directories(folder);

    struct Named {
        const char* name;
        Track track;
        double peak = 0.7;
    };
    Named sounds[] = {{"tap", Tap(), 0.5},
                      {"toggle", Toggle(), 0.5},
                      {"reward", Reward()},
                      {"dice_roll_1", DiceRoll(1)},
                      {"dice_roll_2", DiceRoll(2)},
                      {"dice_land_1", DiceLand(1)},
                      {"dice_land_2", DiceLand(2)},
                      {"dice_land_3", DiceLand(3)},
                      {"coin_1", Coin(1), 0.5},
                      {"coin_2", Coin(2), 0.5},
                      {"error", Error(), 0.6},
                      {"whoosh", Whoosh(), 0.5},
                      {"swing", Swing(), 0.5},
                      {"clang", Clang(), 0.7},
                      {"blow_1", Blow(1), 0.8},
                      {"blow_2", Blow(2), 0.8},
                      {"shout_male_1", Shout(150, 1, 21), 0.6},
                      {"shout_male_2", Shout(172, 1, 22), 0.6},
                      {"shout_female_1", Shout(262, 1.16, 23), 0.6},
                      {"shout_female_2", Shout(296, 1.16, 24), 0.6},
                      {"start", Start(), 0.5},
                      {"music", Music(), 0.6}};

    std::string list = "sound         peak   rms    seam   greatest step\n";
    for (auto& [name, track, peak] : sounds) {
        track.SetPeak(peak);
        if (!track.Save(folder / (std::string(name) + ".wav"))) {
            std::fprintf(stderr, "can't write %s\n", name);
            return 1;
        }
        const Track::Levels levels = track.Measure();
        char line[100];
        std::snprintf(line, sizeof line, "%-12s  %.3f  %.3f  %.4f  %.4f\n", name, levels.peak, levels.rms,
                      levels.seam, levels.greatestStep);
        list += line;
    }
    std::ofstream file(folder / "levels.txt");
    file << list;
    file.close();
    return file.good() ? 0 : 1;
}
