#include "tools/sounds/Effects.h"

#include <array>
#include <cmath>
#include <random>

#include "tools/sounds/Instruments.h"

namespace {

// Most effects with a melody use the keys of the music, F major and D minor, so that they fit it.

/// Adds a short knock, as of a die on the table.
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
    // The phase of a tone that falls from 780 to 420 Hz.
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
    constexpr std::array KEYS{77, 81, 84, 89, 93};
    for (std::size_t i = 0; i < KEYS.size(); ++i) {
        const double start = 0.085 * static_cast<double>(i);
        track.Add(start, 1.5 - start, -0.4 + 0.2 * static_cast<double>(i), Bell(Pitch(KEYS[i]), 0.32));
    }
    return track;
}

/// A short chime for a small win. `first` is the index of the lowest of its three notes.
Track Win(std::size_t first) {
    Track track(0.9);
    constexpr std::array KEYS{72, 77, 81, 84, 89};
    for (std::size_t i = 0; i < 3; ++i) {
        const double start = 0.085 * static_cast<double>(i);
        track.Add(start, 0.9 - start, -0.2 + 0.2 * static_cast<double>(i), Bell(Pitch(KEYS[first + i]), 0.2));
    }
    return track;
}

/// A run of notes while three equal dice leap, and a chord when they land together. `first` is the index of
/// the lowest note of both.
Track DiceWin(std::size_t first) {
    constexpr double LANDING = 0.56;
    Track track(2);
    constexpr std::array RUN{72, 77, 81, 84, 89, 93, 96, 101};
    for (std::size_t i = 0; i < 6; ++i) {
        const double part = static_cast<double>(i);
        track.Add(0.1 + 0.075 * part, 0.5, -0.3 + 0.1 * part,
                  [=, bell = Bell(Pitch(RUN[first + i]), 0.12)](double t) {
                      return (0.8 + 0.06 * part) * bell(t);
                  });
    }
    constexpr std::array CHORD{60, 65, 69, 72, 77, 81};
    for (std::size_t i = 0; i < 4; ++i) {
        const int key = CHORD[first + i];
        track.Add(LANDING, 0.6, 0, [horn = Horn(Pitch(key), 0.4, 0)](double t) { return 0.45 * horn(t); });
        track.Add(LANDING, 0.8, 0, [bell = Bell(Pitch(key + 12), 0.15)](double t) { return 0.6 * bell(t); });
    }
    constexpr std::array SHINE{81, 84, 89, 93, 96, 101, 105};
    for (std::size_t i = 0; i < 5; ++i) {
        const double start = LANDING + 0.05 * static_cast<double>(i);
        track.Add(start, 2 - start, 0.4 - 0.2 * static_cast<double>(i),
                  [bell = Bell(Pitch(SHINE[first + i]), 0.3, 0.25)](double t) { return 0.6 * bell(t); });
    }
    track.Add(LANDING, 0.6, 0, Drum(0.8, 0, 3));
    return track;
}

/// The dice are thrown one after another: they clack against each other, and each knocks on the tray as it
/// leaves.
Track DiceRoll(unsigned seed) {
    Track track(0.5);
    std::minstd_rand random(seed);
    std::uniform_real_distribution<double> chance(0, 1);
    for (int die = 0; die < 3; ++die) {
        const double start = 0.06 * die;
        const double side = 0.3 * (die - 1);
        Knock(track, start + 0.015 * chance(random), 1500 + 700 * chance(random), 0.9 - 0.2 * die, side,
              seed * 10 + random() % 10);
        Knock(track, start + 0.07, 750 + 250 * chance(random), 0.7 - 0.15 * die, side,
              seed * 10 + random() % 10);
    }
    // They whirr through the air.
    track.Add(0.1, 0.4, 0,
              Noise(
                  seed, [](double t) { return 1000 + 2500 * t; }, 0.6,
                  [](double t) {
                      return 0.25 * std::sin(std::numbers::pi * t / 0.4) *
                             (1 + 0.7 * std::sin(TURN * 20 * t));
                  }));
    return track;
}

/// A drum roll that gets louder, faster and higher until the last die lands. `drum` is the size of the drum,
/// and `gap` the time between the first two beats.
Track Suspense(double drum, double gap, unsigned seed) {
    constexpr double LANDING = 0.85;
    Track track(LANDING + 0.06);
    for (double at = 0; at < LANDING - 0.025; ++seed) {
        const double progress = at / LANDING;
        const double size = drum * (1 - 0.375 * progress);
        const auto snares = Noise(
            seed, [=](double) { return 1200 / size; }, 0.5,
            [](double t) { return 2.5 * std::exp(-t / 0.016); });
        track.Add(at, 0.08, seed % 2 ? 0.15 : -0.15, [=, rim = Rim(size, 0, seed)](double t) {
            return std::pow(10, 0.8 * (progress - 1)) * (rim(t) + snares(t));
        });
        at += gap * (1 - 0.36 * progress);
    }
    return track;
}

/// A die lands: the bone knocks on the wooden tray, which resounds. `pitch` is 1 on average.
Track DiceLand(double pitch, unsigned seed) {
    Track track(0.2);
    // The wood's resonances.
    for (const auto& [frequency, volume, decay] :
         {std::array{150.0, 0.5, 0.04}, {430.0, 0.6, 0.035}, {760.0, 0.7, 0.026}, {1240.0, 0.5, 0.018}})
        track.Add(0, 0.2, 0, [=](double t) {
            return volume * std::sin(TURN * frequency * pitch * t) * std::exp(-t / decay);
        });
    Knock(track, 0, 1900 * pitch, 0.7, 0, seed);
    return track;
}

/// Begins with silence: see `content/audio/coin.json`.
Track Coin(double key, double gap) {
    constexpr double SILENCE = 0.2;
    Track track(SILENCE + 0.55);
    const double frequency = Pitch(key);
    // Partials that aren't multiples of the lowest one make it sound like metal. If `key` is an A or a D, the
    // others are close to notes of the music's keys.
    constexpr std::array PARTIALS{1.0, 1.52, 2.41, 3.17};
    for (const double start : {0.0, gap})
        for (const double partial : PARTIALS)
            track.Add(SILENCE + start, 0.55 - start, 0, [=](double t) {
                return (start > 0 ? 1 : 0.6) / partial * std::sin(TURN * frequency * partial * t) *
                       std::exp(-t * partial / 0.13);
            });
    return track;
}

/// Played when something has been added to a counter.
Track Gain(double key) {
    Track track(0.3);
    track.Add(0, 0.3, 0, Bell(Pitch(key), 0.07, 0.2));
    return track;
}

/// A reward pops out of a chest, or into its place in a list. The track ends with silence: the scale starts
/// over when no item is playing, and after a rare item, the next one appears only 0.6 s later.
Track Item(double key) {
    Track track(0.65);
    // The phase of a tone that rises from 400 to 700 Hz.
    track.Add(0, 0.1, 0, [](double t) {
        return 0.7 * std::sin(TURN * (700 * t - 9 * (1 - std::exp(-t / 0.03)))) * std::exp(-t / 0.02);
    });
    track.Add(0, 0.4, 0, Bell(Pitch(key), 0.09, 0.15));
    return track;
}

Track Error() {
    Track track(0.42);
    track.Add(0, 0.2, 0, Bell(Pitch(70), 0.08, 0.5));
    track.Add(0.13, 0.29, 0, Bell(Pitch(66), 0.1, 0.5));
    return track;
}

/// Played when the loading screen appears: a deep bell, then five higher ones.
Track Start() {
    Track track(3);
    constexpr std::array KEYS{50, 62, 69, 74, 81, 86};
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

/// A weapon swings through the air while the hero rushes at the enemy.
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

/// A dull blow, as from a club on leather.
Track Blow(unsigned seed) {
    Track track(0.4);
    const Track::Wave dust = Noise(
        seed * 13, [](double t) { return 1900 * std::exp(-t / 0.04) + 300; }, 0.6,
        [](double t) { return std::exp(-t / 0.03); });
    track.Add(0, 0.4, 0, [=](double t) {
        const double thump = std::sin(TURN * (70 * t + (3.2 + 0.3 * seed) * (1 - std::exp(-t / 0.03))));
        double crack = 0;
        for (const double frequency : {610.0, 940.0, 1370.0})
            crack += std::sin(TURN * (frequency + 40 * seed) * t);
        const double sum = 0.8 * thump * std::exp(-t / 0.07) + 0.55 * crack * std::exp(-t / 0.045) + dust(t);
        // Overdriven on purpose, so that it sounds heavy even on a phone's small loudspeaker.
        return std::tanh(1.8 * sum);
    });
    return track;
}

/// A weapon hits an iron shield.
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

/// A short "ha!": a voice with three resonances of an open mouth.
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

Track Popup() {
    Track track(0.22);
    // The phase of a tone that rises from 260 to 520 Hz.
    track.Add(0, 0.2, 0, [](double t) {
        return std::sin(TURN * (520 * t - 260 * 0.05 * (1 - std::exp(-t / 0.05)))) * std::exp(-t / 0.05);
    });
    track.Add(
        0, 0.12, 0,
        Noise(
            31, [](double) { return 1800; }, 0.8, [](double t) { return 0.25 * std::exp(-t / 0.025); }));
    return track;
}

/// A parchment page is turned.
Track Page() {
    Track track(0.32);
    const auto volume = [](double t) {
        return std::pow(std::sin(std::numbers::pi * std::sqrt(t / 0.32)), 2);
    };
    track.Add(0, 0.32, 0,
              Noise(
                  37, [](double t) { return 3200 - 5200 * t; }, 0.9, volume));
    return track;
}

Track News() {
    Track track(0.9);
    track.Add(0, 0.5, -0.2, Bell(Pitch(81), 0.12, 0.2));
    track.Add(0.11, 0.79, 0.2, Bell(Pitch(86), 0.2, 0.2));
    return track;
}

/// A short, falling tune of comic regret.
Track Loss() {
    Track track(0.95);
    constexpr std::array KEYS{57, 56, 52};
    for (std::size_t i = 0; i < KEYS.size(); ++i) {
        const bool isLast = i + 1 == KEYS.size();
        track.Add(0.19 * static_cast<double>(i), isLast ? 0.5 : 0.2, 0,
                  Krummhorn(Pitch(KEYS[i]), isLast ? 0.36 : 0.12, 0));
    }
    return track;
}

/// Three rising notes, then a chord when the star lands in the level-up panel.
Track LevelUp() {
    constexpr double HIT = 0.62;
    Track track(2.6);
    constexpr std::array RUN{60, 65, 69};
    for (std::size_t i = 0; i < RUN.size(); ++i)
        track.Add(0.14 + 0.15 * static_cast<double>(i), 0.26, -0.2, Horn(Pitch(RUN[i]), 0.12, 0));
    for (const int key : {65, 69, 72, 77}) track.Add(HIT, 1.3, 0.1, Horn(Pitch(key), 1.1, 0));
    constexpr std::array SHINE{89, 93, 96, 101};
    for (std::size_t i = 0; i < SHINE.size(); ++i) {
        const double start = HIT + 0.07 * static_cast<double>(i);
        track.Add(start, 2.6 - start, 0.4,
                  [bell = Bell(Pitch(SHINE[i]), 0.35, 0.2)](double t) { return 0.5 * bell(t); });
    }
    track.Add(HIT, 0.9, 0, Drum(1.2, 0, 3));
    return track;
}

/// The chest whistles as it falls, lands and bounces once.
Track ChestFall() {
    constexpr double LANDING = 0.38;
    Track track(LANDING + 0.8);
    track.Add(
        0, LANDING, 0,
        Noise(
            53, [](double t) { return 2600 - 4800 * t; }, 0.9, [](double t) { return 0.5 * t / LANDING; }));
    for (const auto& [start, volume] : {std::pair{LANDING, 1.0}, {LANDING + 0.3, 0.35}}) {
        track.Add(start, 0.5, 0, [=, drum = Drum(0.8, 0, 5)](double t) {
            double wood = 0;
            for (const double frequency : {230.0, 370.0, 560.0}) wood += std::sin(TURN * frequency * t);
            return volume * std::tanh(1.8 * (drum(t) + 0.6 * wood * std::exp(-t / 0.06)));
        });
        Knock(track, start, 330, volume, 0, 41);
    }
    // The contents of the chest jingle.
    for (int i = 0; i < 5; ++i)
        track.Add(LANDING + 0.02 + 0.037 * i, 0.2, 0.15 * (i - 2),
                  [bell = Bell(2300 + 310 * (i * 3 % 5), 0.03)](double t) { return 0.12 * bell(t); });
    return track;
}

/// The chest shakes harder and harder.
Track ChestShake() {
    Track track(0.75);
    for (int i = 0; i < 7; ++i) {
        const double start = 0.085 * i;
        Knock(track, start, 300 + 30 * i, 0.4 + 0.08 * i, i % 2 == 0 ? -0.2 : 0.2,
              61 + static_cast<unsigned>(i));
        track.Add(start + 0.02, 0.12, 0,
                  [bell = Bell(1900 + 170 * i, 0.03)](double t) { return 0.1 * bell(t); });
    }
    return track;
}

/// The lid flies open and light pours out.
Track ChestOpen(int notes) {
    Track track(1.3 + 0.08 * notes);
    Knock(track, 0, 420, 0.9, 0, 43);
    track.Add(0, 0.4, 0,
              Noise(
                  47, [](double t) { return 500 + 6000 * t; }, 0.6,
                  [](double t) { return 0.7 * std::sin(std::numbers::pi * t / 0.4); }));
    constexpr std::array SCALE{0, 4, 7, 9, 12, 16, 19, 21, 24, 28};
    for (int i = 0; i < notes; ++i) {
        const double start = 0.08 + 0.07 * i;
        track.Add(start, 1.2, 0.5 - i % 3 * 0.5,
                  [bell = Bell(Pitch(77 + SCALE[static_cast<std::size_t>(i)]), 0.3, 0.25)](double t) {
                      return 0.5 * bell(t);
                  });
    }
    return track;
}

/// A choir swells until the light around a legendary item bursts. Then bells ring.
Track Legendary() {
    constexpr double BURST = 0.8;
    Track track(3);
    for (const int key : {53, 60, 65, 69})
        track.Add(0, 2.6, 0, [choir = Choir(Pitch(key), 2.4, static_cast<unsigned>(key))](double t) {
            return (0.15 + 0.85 * std::pow(std::min(t / BURST, 1.0), 3)) * choir(t);
        });
    track.Add(BURST, 0.9, 0, Drum(1.2, 0, 3));
    for (int i = 0; i < 9; ++i)
        track.Add(
            BURST + 0.09 * i, 1.2, 0.6 - i % 4 * 0.4,
            [bell = Bell(Pitch(77 + std::array{0, 4, 7, 12}[static_cast<std::size_t>(i % 4)] + i / 4 * 12),
                         0.3, 0.2)](double t) { return 0.4 * bell(t); });
    return track;
}

/// Somebody, usually the guild master, mutters a few words that can't be made out.
Track Mutter(unsigned seed) {
    Track track(0.75);
    std::minstd_rand random(seed);
    random.discard(5);
    for (double at = 0; at < 0.5;) {
        const double length = 0.06 + 0.02 * static_cast<double>(random() % 4);
        track.Add(at, length + RELEASE, 0,
                  Krummhorn(Pitch(43 + static_cast<double>(random() % 6)), length, 0));
        at += length + 0.045;
    }
    return track;
}

/// Somebody breaks wind: a very low, trembling krummhorn.
Track Wind() {
    Track track(0.6);
    track.Add(0, 0.6, 0, [tone = Krummhorn(Pitch(33), 0.4, 0)](double t) {
        return tone(t) * (0.6 + 0.4 * std::sin(TURN * (17 * t + 9 * t * t)));
    });
    return track;
}

}  // namespace

std::vector<SoundFile> Effects() {
    return {{"tap.wav", Tap, 0.5},
            {"toggle.wav", Toggle, 0.5},
            {"reward.wav", Reward},
            {"win_1.wav", [] { return Win(0); }},
            {"win_2.wav", [] { return Win(1); }},
            {"win_3.wav", [] { return Win(2); }},
            {"dice_roll_1.wav", [] { return DiceRoll(1); }},
            {"dice_roll_2.wav", [] { return DiceRoll(2); }},
            {"dice_roll_3.wav", [] { return DiceRoll(3); }},
            {"dice_roll_4.wav", [] { return DiceRoll(4); }},
            {"dice_land_1.wav", [] { return DiceLand(0.9, 1); }},
            {"dice_land_2.wav", [] { return DiceLand(1.08, 2); }},
            {"dice_land_3.wav", [] { return DiceLand(0.97, 3); }},
            {"dice_land_4.wav", [] { return DiceLand(1.17, 4); }},
            {"dice_land_5.wav", [] { return DiceLand(1.02, 5); }},
            {"dice_win_1.wav", [] { return DiceWin(0); }},
            {"dice_win_2.wav", [] { return DiceWin(1); }},
            {"dice_win_3.wav", [] { return DiceWin(2); }, 0.6},
            {"suspense_1.wav", [] { return Suspense(0.8, 0.05, 1); }, 0.5},
            {"suspense_2.wav", [] { return Suspense(1, 0.058, 40); }, 0.5},
            {"suspense_3.wav", [] { return Suspense(0.65, 0.043, 80); }, 0.5},
            {"coin_1.wav", [] { return Coin(93, 0.06); }, 0.5},
            {"coin_2.wav", [] { return Coin(98, 0.06); }, 0.5},
            {"coin_3.wav", [] { return Coin(98, 0.08); }, 0.5},
            {"coin_4.wav", [] { return Coin(93, 0.045); }, 0.5},
            {"coin_5.wav", [] { return Coin(86, 0.06); }, 0.5},
            {"gain_1.wav", [] { return Gain(69); }, 0.5},
            {"gain_2.wav", [] { return Gain(72); }, 0.5},
            {"gain_3.wav", [] { return Gain(74); }, 0.5},
            {"gain_4.wav", [] { return Gain(77); }, 0.5},
            {"gain_5.wav", [] { return Gain(79); }, 0.5},
            {"gain_6.wav", [] { return Gain(81); }, 0.5},
            {"gain_7.wav", [] { return Gain(84); }, 0.5},
            {"gain_8.wav", [] { return Gain(86); }, 0.5},
            {"gain_9.wav", [] { return Gain(89); }, 0.5},
            {"gain_10.wav", [] { return Gain(91); }, 0.5},
            {"gain_11.wav", [] { return Gain(93); }, 0.5},
            {"gain_12.wav", [] { return Gain(96); }, 0.5},
            {"gain_13.wav", [] { return Gain(98); }, 0.5},
            {"gain_14.wav", [] { return Gain(101); }, 0.5},
            {"item_1.wav", [] { return Item(72); }, 0.5},
            {"item_2.wav", [] { return Item(74); }, 0.5},
            {"item_3.wav", [] { return Item(77); }, 0.5},
            {"item_4.wav", [] { return Item(79); }, 0.5},
            {"item_5.wav", [] { return Item(81); }, 0.5},
            {"item_6.wav", [] { return Item(84); }, 0.5},
            {"item_7.wav", [] { return Item(86); }, 0.5},
            {"item_8.wav", [] { return Item(89); }, 0.5},
            {"item_9.wav", [] { return Item(91); }, 0.5},
            {"item_10.wav", [] { return Item(93); }, 0.5},
            {"error.wav", Error, 0.6},
            {"whoosh.wav", Whoosh, 0.5},
            {"swing.wav", Swing, 0.5},
            {"clang.wav", Clang},
            {"blow_1.wav", [] { return Blow(1); }, 0.8},
            {"blow_2.wav", [] { return Blow(2); }, 0.8},
            {"blow_3.wav", [] { return Blow(3); }, 0.8},
            {"blow_4.wav", [] { return Blow(4); }, 0.8},
            {"shout_male_1.wav", [] { return Shout(150, 1, 21); }, 0.6},
            {"shout_male_2.wav", [] { return Shout(172, 1, 22); }, 0.6},
            {"shout_male_3.wav", [] { return Shout(140, 1.05, 25); }, 0.6},
            {"shout_male_4.wav", [] { return Shout(190, 0.94, 26); }, 0.6},
            {"shout_female_1.wav", [] { return Shout(262, 1.16, 23); }, 0.6},
            {"shout_female_2.wav", [] { return Shout(296, 1.16, 24); }, 0.6},
            {"shout_female_3.wav", [] { return Shout(240, 1.22, 27); }, 0.6},
            {"shout_female_4.wav", [] { return Shout(325, 1.1, 28); }, 0.6},
            {"start.wav", Start, 0.5},
            {"popup.wav", Popup, 0.5},
            {"page.wav", Page, 0.4},
            {"news.wav", News, 0.5},
            {"loss.wav", Loss, 0.5},
            {"level_up.wav", LevelUp},
            {"chest_fall.wav", ChestFall},
            {"chest_shake.wav", ChestShake},
            {"chest_open.wav", [] { return ChestOpen(5); }},
            {"chest_open_many.wav", [] { return ChestOpen(10); }},
            {"legendary.wav", Legendary},
            {"mutter_1.wav", [] { return Mutter(1); }, 0.4},
            {"mutter_2.wav", [] { return Mutter(2); }, 0.4},
            {"mutter_3.wav", [] { return Mutter(4); }, 0.4},
            {"wind.wav", Wind, 0.4}};
}
