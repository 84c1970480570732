/*
 * Turns music written as text into sounds on a looping track. `Play`, `PlayChords` and `Beat` each
 * hand `Read` a function that converts a note to a number for the instrument, and `Read` works out
 * the timing and volume. A counter shared by all notes seeds their small deviations, so changing
 * the order of the calls changes the result slightly. `Finish` has to come last, because it moves
 * the track out of the score.
 */
#include "tools/sounds/Score.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <iterator>
#include <random>
#include <sstream>
#include <stdexcept>
#include <string>

namespace {

/// Small random differences in timing and volume, because no musician plays exactly like a clock.
constexpr double UNSTEADY_SECONDS = 0.008;
constexpr double UNSTEADY_VOLUME = 0.12;
/// Seconds before the first beat. The compression would damage a beat right at the loop's seam.
constexpr double START = 0.04;
// Even the quietest loud note, at 1.35 * 0.88 = 1.19, stays above the loudest plain one at 1.12.
constexpr double LOUD = 1.35;

double ToNumber(std::string_view text) {
    double number = 0;
    if (std::from_chars(text.data(), text.data() + text.size(), number).ec != std::errc())
        throw std::invalid_argument("not a number: " + std::string(text));
    return number;
}

/// Reads a note's name and removes it from the text. Returns the semitones above C.
int TakeName(std::string_view& text) {
    // A letter's position is its number of semitones, with spaces for the black keys: "f" is at 5,
    // "g" at 7. Setting the bit 0x20 makes capitals small, so that chords can use the same table.
    constexpr std::string_view NAMES = "c d ef g a b";
    const std::size_t key = text.empty() ? NAMES.npos : NAMES.find(static_cast<char>(text.front() | 0x20));
    if (key == NAMES.npos) throw std::invalid_argument("not a note: " + std::string(text));
    text.remove_prefix(1);
    const int shift = text.starts_with('#') ? 1 : text.starts_with('b') ? -1 : 0;
    if (shift != 0) text.remove_prefix(1);
    return static_cast<int>(key) + shift;
}

/// Reads a note with its octave, such as "f#4".
double ToPitch(std::string_view note) {
    const int key = TakeName(note);
    // "f#4" gives 6 + 12 * (4 + 1) = 66.
    return Pitch(key + 12 * (ToNumber(note) + 1));
}

}  // namespace

Score::Score(const Measure& measure)
    : _measure(measure), _track(measure.step * measure.stepsInBar * measure.bars, true) {}

template <class ToValue>
void Score::Read(const Player& player, int bar, std::string_view words, const ToValue& toValue) {
    std::string text(words);
    std::ranges::replace(text, '|', ' ');
    std::istringstream stream(text);
    const std::vector<std::string> steps{std::istream_iterator<std::string>(stream), {}};

    for (std::size_t i = 0; i < steps.size(); ++i) {
        if (steps[i] == "." || steps[i] == "-") continue;
        // A note lasts until the next word that isn't "-". In "d4 - f4", the first note has 2
        // steps: with steps of 0.3 seconds and 0.95 held, that is 0.57 seconds.
        const auto end = std::find_if(steps.begin() + static_cast<std::ptrdiff_t>(i) + 1, steps.end(),
                                      [](const std::string& word) { return word != "-"; });
        const double length = static_cast<double>(end - steps.begin() - static_cast<std::ptrdiff_t>(i)) *
                              _measure.step * player.held;
        const bool isLoud = steps[i].ends_with('!');
        std::istringstream notes(steps[i].substr(0, steps[i].size() - isLoud));
        for (std::string note; std::getline(notes, note, '+');) {
            // Seeding with the note's number gives a score the same deviations each time it is
            // built.
            std::minstd_rand random(++_count * 7919);
            std::uniform_real_distribution<double> chance(-1, 1);
            random.discard(3);
            // START must stay greater than UNSTEADY_SECONDS. The first beat then starts at 0.032
            // seconds or later, and never at a negative time, which `Track::Add` can't convert to
            // a position.
            const double start = START +
                                 (bar * _measure.stepsInBar + static_cast<double>(i)) * _measure.step +
                                 chance(random) * UNSTEADY_SECONDS;
            const double volume =
                player.volume * (isLoud ? LOUD : 1) * (1 + chance(random) * UNSTEADY_VOLUME);
            _track.Add(start, std::max(length + RELEASE, player.ringing), player.side,
                       [=, wave = player.instrument(toValue(note), length, _count)](double time) {
                           return volume * wave(time);
                       });
        }
    }
}

void Score::Play(const Player& player, int bar, std::string_view notes) {
    Read(player, bar, notes, [](const std::string& note) { return ToPitch(note); });
}

void Score::PlayChords(const Player& player, int bar, int octave, std::string_view chords,
                       std::string_view pattern) {
    std::istringstream stream{std::string(chords)};
    for (std::string chord; stream >> chord; ++bar) {
        std::string_view kind = chord;
        const int root = TakeName(kind);
        const std::array keys{0, kind.starts_with('m') ? 3 : 4, 7};
        Read(player, bar, pattern, [&](const std::string& number) {
            const int index = static_cast<int>(ToNumber(number));
            // For "Dm" in octave 3, the number 4 is the second key one octave up: 2 + 3 + 12 * (3
            // + 1 + 1) = 65. Numbers must not be negative, or the index would be too.
            return Pitch(root + keys[static_cast<std::size_t>(index % 3)] + 12 * (octave + 1 + index / 3));
        });
    }
}

void Score::Beat(const Player& player, int bar, int bars, std::string_view pattern) {
    for (int i = 0; i < bars; ++i)
        Read(player, bar + i, pattern, [](const std::string& size) { return ToNumber(size); });
}

Track Score::Finish(double room) && {
    constexpr double RMS = 0.09;
    // The reverberation adds to the level, so it has to come before the scaling.
    _track.AddReverb(room);
    _track.SetRms(RMS);
    return std::move(_track);
}
