#pragma once

#include <string_view>

#include "tools/sounds/Instruments.h"

/// A piece of music in steps of equal length, which goes on for ever.
///
///     Score score({.step = 0.3, .stepsInBar = 6, .bars = 8});
///     score.Play({Lute, 0.5, -0.3}, 0, "d4 - f4 a4 - . | c4+e4+g4 - - - - -");
class Score {
public:
    struct Measure {
        /// In seconds.
        double step = 0.25;
        int stepsInBar = 8;
        int bars = 8;
    };
    struct Player {
        Instrument instrument;
        double volume = 1;
        /// From -1, left, to 1, right.
        double side = 0;
        /// How much of its length a note is held.
        double held = 0.95;
        /// How many seconds a note lasts at least.
        double ringing = 0;
    };

    explicit Score(const Measure& measure);

    /// One word for each step: notes joined by "+", "-" goes on with the last ones, "." is a rest. Bars are
    /// for the reader. A "!" behind a note makes it louder.
    void Play(const Player& player, int bar, std::string_view notes);
    /// Breaks chords, one for each bar as in "Dm Bb C", into their notes. The pattern says for each step
    /// which one, from 0 on through the octaves.
    void Break(const Player& player, int bar, int octave, std::string_view chords, std::string_view pattern);
    /// The same pattern in each bar. Its numbers are the sizes of drums.
    void Beat(const Player& player, int bar, int bars, std::string_view pattern);

    /// With the echo of a room around it.
    Track Finish(double room) &&;

private:
    /// `toValue` makes a note of each part of a word.
    template <class ToValue>
    void Read(const Player& player, int bar, std::string_view words, const ToValue& toValue);

    Measure _measure;
    Track _track;
    unsigned _count = 0;
};
