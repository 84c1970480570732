#pragma once

#include <string_view>

#include "tools/sounds/Instruments.h"

/// A looping piece of music, written down in steps of equal length.
///
///     Score score({.step = 0.3, .stepsInBar = 6, .bars = 8});
///     score.Play({Lute, 0.5, -0.3}, 0, "d4 - f4 a4 - . | c4+e4+g4 - - - - -");
class Score {
public:
    struct Measure {
        /// The length of a step in seconds.
        double step = 0.25;
        int stepsInBar = 8;
        int bars = 8;
    };
    struct Player {
        Instrument instrument;
        double volume = 1;
        /// The position between the loudspeakers, from -1 (left) to 1 (right).
        double side = 0;
        /// The fraction of a note's length for which it is held.
        double held = 0.95;
        /// The shortest time in seconds that a note sounds, for instruments that ring on.
        double ringing = 0;
    };

    explicit Score(const Measure& measure);

    /// Adds notes, with one word for each step: "c4+e4" plays notes together, "-" holds the last ones, "." is
    /// a rest. "|" only helps the reader. A "!" at the end of a word makes it louder.
    void Play(const Player& player, int bar, std::string_view notes);
    /// Plays chords, one for each bar, such as "Dm Bb C". `pattern` is written like the notes for `Play`, but
    /// with numbers for the notes of the chord: 0 is the lowest one, and 3 the same one an octave higher.
    void PlayChords(const Player& player, int bar, int octave, std::string_view chords,
                    std::string_view pattern);
    /// Plays the same percussion pattern in `bars` bars, starting at `bar`. Its numbers are the size of the
    /// instrument: 1 is the usual size, larger ones sound lower.
    void Beat(const Player& player, int bar, int bars, std::string_view pattern);

    /// Returns the finished loop. `room` is the strength of its reverberation.
    Track Finish(double room) &&;

private:
    /// `toValue` converts each note of a word to the first argument of the instrument.
    template <class ToValue>
    void Read(const Player& player, int bar, std::string_view words, const ToValue& toValue);

    Measure _measure;
    Track _track;
    unsigned _count = 0;
};
