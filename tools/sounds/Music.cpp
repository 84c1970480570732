/*
 * Writes out the background pieces as text and has a Score turn them into Tracks. Each function
 * sets the step, the steps in a bar and the number of bars, then lays chords, melodies and beats
 * over that grid by the bar in which they start. Melodies and patterns have one entry per step,
 * chord lists one per bar. The calls aren't sorted by bar, but Finish comes last. Two of the
 * pieces share a tune, so a change to it is heard in both.
 */
#include "tools/sounds/Music.h"

#include "tools/sounds/Score.h"

namespace music {
namespace {

using Player = Score::Player;

// Eight bars of six entries, where dashes and dots take up a step too. Joined literals get no
// space between them, so the bar line that ends the first half also keeps `.` and `d5` apart.
constexpr const char* TUNE =
    "d5 - e5 f5 - g5 | a5 - - f5 - d5 | e5 - f5 g5 - e5 | c5 - - - - . |"
    "d5 - e5 f5 - g5 | a5 - c6 a5 - g5 | f5 - e5 e5 c5 e5 | d5 - - - - .";
// One chord for each bar of TUNE. The two must keep the same number of bars and start together.
constexpr const char* TUNE_CHORDS = "Dm F C Am Dm F Am Dm";

}  // namespace

// The 52 bars are four of introduction and six sections of eight, starting at bars 4, 12, 20, 28,
// 36 and 44. Lengthening a section means moving the start bars of the later ones and raising the
// total.
Track Home() {
    constexpr Player LUTE{Lute, 0.28, -0.35, 1, 1.9};
    constexpr Player HARP{Harp, 0.28, 0.35, 1, 2.6};
    constexpr Player RECORDER{Recorder, 0.17, 0.15};
    constexpr Player VIOLS{Viols, 0.085, -0.1, 1};
    constexpr Player BASS{Pizzicato, 0.5, 0, 1, 0.9};
    constexpr Player BELLS{Glockenspiel, 0.085, 0.45, 1, 1.4};
    constexpr Player KRUMMHORN{Krummhorn, 0.1, -0.25, 0.55};
    constexpr Player DRUM{Drum, 0.2, 0, 1, 0.6};
    constexpr Player TAMBOURINE{Tambourine, 0.05, 0.4, 1, 0.3};
    constexpr const char* ROLLING = "0 2 3 4 3 2";
    Score score({.step = 0.3, .stepsInBar = 6, .bars = 52});

    score.PlayChords(LUTE, 0, 3, "Dm F C Dm", ROLLING);

    score.PlayChords(LUTE, 4, 3, TUNE_CHORDS, ROLLING);
    score.Play(RECORDER, 4, TUNE);

    score.PlayChords(LUTE, 12, 3, TUNE_CHORDS, "0 . 3 4 3 .");
    score.PlayChords(BASS, 12, 2, TUNE_CHORDS, "0 . . 2 . .");
    score.PlayChords(VIOLS, 12, 4, TUNE_CHORDS, "0+2 - - - - -");
    score.Play(RECORDER, 12, TUNE);
    score.Beat(DRUM, 12, 8, "1 . . . . 0.7");
    score.Beat(TAMBOURINE, 12, 8, ". . . 1 . .");

    // The harp takes over, in a major key.
    constexpr const char* BRIGHT = "F C G Dm F C G Am";
    score.PlayChords(HARP, 20, 3, BRIGHT, "0 2 3 4 5 4");
    score.PlayChords(BASS, 20, 2, BRIGHT, "0 . . . . 2");
    score.Play(BELLS, 20,
               "a5 - a5 c6 - a5 | g5 - e5 c5 - . | b5 - a5 g5 - d5 | f5 - e5 d5 - . |"
               "a5 - a5 c6 - d6 | e6 - d6 c6 - g5 | b5 - a5 g5 - b5 | a5 - - - - .");
    score.Play(VIOLS, 24, "c5 - - - - - | c5 - - e5 - - | d5 - - b4 - - | c5 - - - - -");

    // A calm part: only the harp and the viols play.
    constexpr const char* CALM = "Dm F C G Dm F Am Am";
    score.PlayChords(HARP, 28, 3, CALM, "0 . 2 . 4 .");
    score.Play(VIOLS, 28,
               "f4 - - - - - | a4 - - - - - | g4 - - - - - | g4 - - b4 - - |"
               "a4 - - - - - | c5 - - a4 - - | c5 - - - - - | a4 - - - - .");

    // Somebody comes back from the tavern and joins in.
    score.PlayChords(LUTE, 36, 3, TUNE_CHORDS, "0 . 3 4 3 .");
    score.PlayChords(BASS, 36, 2, TUNE_CHORDS, "0 . . 2 . .");
    // The tune an octave lower, with gaps and stray notes added. The recorder calls below fill
    // some of the gaps: bar 39 has dots from its third step on, and the recorder enters on the
    // fourth.
    score.Play(KRUMMHORN, 36,
               "d4 - e4 f4 - g4 | a4 - . f4 - d4 | e4 - f4 g4 - e4 | c4 - . . . g3 |"
               "d4 - e4 f4 - g4 | a4 - c5 a4 - g4 | f4 . e4 e4 c4 e4 | d4 - . d4 d4 .");
    score.Play(RECORDER, 39, ". . . g5 a5 g5");
    score.Play(RECORDER, 43, ". . . . . d6");
    score.Beat(DRUM, 36, 8, "1 . . . . 0.7");
    score.Beat(TAMBOURINE, 36, 8, ". . 1 . . 1");

    score.PlayChords(LUTE, 44, 3, TUNE_CHORDS, ROLLING);
    // The ending thins out: the viols have chords up to bar 47, the bells have notes up to bar 49,
    // and the lute is left alone for bars 50 and 51.
    score.PlayChords(VIOLS, 44, 4, "Dm F C Am", "0+2 - - - - -");
    score.Play(BELLS, 44,
               "d6 - - - - - | . . . a5 - - | g5 - - - - - | . . . . . . | d6 - - - - - | . . . a5 - -");
    // The score is handed over as an rvalue, so no part may be added after this.
    return std::move(score).Finish(0.3);
}

// Forty bars of eight steps: an introduction of four, sections of eight from bars 4, 12 and 20, a
// bridge of four at 28, and the first tune again from 32.
Track Market() {
    constexpr Player LUTE{Lute, 0.26, -0.35, 1, 1.6};
    constexpr Player HARP{Harp, 0.26, 0.3, 1, 2.6};
    constexpr Player RECORDER{Recorder, 0.16, 0.2, 0.8};
    constexpr Player KRUMMHORN{Krummhorn, 0.1, -0.2, 0.55};
    constexpr Player VIOLS{Viols, 0.12, -0.1, 1};
    constexpr Player BASS{Pizzicato, 0.5, 0, 1, 0.9};
    constexpr Player BELLS{Glockenspiel, 0.08, 0.45, 1, 1.4};
    constexpr Player DRUM{Drum, 0.18, 0, 1, 0.6};
    constexpr Player TAMBOURINE{Tambourine, 0.05, 0.4, 1, 0.3};
    constexpr const char* CHORDS = "F Dm Bb C F Dm C F";
    constexpr const char* STROLLING = "0 . 2 3 4 . 3 2";
    constexpr const char* CRIES =
        "c5 - a4 c5 f5 - c5 - | d5 - a4 d5 f5 - - . | d5 - bb4 d5 f5 - d5 - | e5 - d5 c5 g4 - - . |"
        "c5 - a4 c5 f5 - a5 - | a5 - f5 d5 a4 - - . | bb4 - c5 d5 e5 - g5 - | f5 - - - - - . .";
    Score score({.step = 0.26, .stepsInBar = 8, .bars = 40});

    score.PlayChords(LUTE, 0, 3, "F Dm Bb C", STROLLING);
    score.PlayChords(LUTE, 4, 3, CHORDS, STROLLING);
    score.Play(RECORDER, 4, CRIES);

    // A fishmonger cries his wares, and somebody mocks him.
    score.PlayChords(LUTE, 12, 3, CHORDS, ". . 2+3 . . . 2+3 .");
    score.PlayChords(BASS, 12, 2, CHORDS, "0 . . . 2 . . .");
    // Plays phrases of CRIES an octave lower in bars 12, 14, 16 and 18, and leaves 13, 15 and 17
    // to the recorder's replies below. The empty bars must stay in the text, as they keep the
    // later phrases in place.
    score.Play(KRUMMHORN, 12,
               "c4 - a3 c4 f4 - c4 - | . . . . . . . . | d4 - bb3 d4 f4 - d4 - | . . . . . . . . |"
               "c4 - a3 c4 f4 - a4 - | . . . . . . . . | bb3 - c4 d4 e4 - g4 - | f4 - . f4 f4 . . .");
    score.Play(RECORDER, 13, "f5 - e5 d5 a4 - - . | . . . . . . . . | g5 - e5 d5 c5 - - .");
    score.Play(RECORDER, 17, "a5 - f5 d5 a5 - d6 .");
    score.Beat(DRUM, 12, 8, "1 . . . . . 0.7 .");
    score.Beat(TAMBOURINE, 12, 8, ". . . . 1 . . .");

    // Clouds gather: the tune turns to a minor key.
    constexpr const char* CLOUDS = "Dm Am Bb F Gm Dm A Dm";
    score.PlayChords(HARP, 20, 3, CLOUDS, "0 . 2 . 3 . 4 .");
    score.PlayChords(BASS, 20, 2, CLOUDS, "0 . . . . . . .");
    score.Play(VIOLS, 20,
               "f4 - e4 - d4 - a3 - | c4 - - - a3 - - - | bb3 - c4 - d4 - f4 - | c4 - - - a3 - - - |"
               "bb3 - d4 - g4 - f4 - | a4 - - - f4 - d4 - | e4 - - - c#4 - - - | d4 - - - - - - -");

    // Four bars that lead back: the closing C chord is the dominant of F, on which the tune starts
    // again in bar 32.
    score.PlayChords(HARP, 28, 3, "Bb F Gm C", "0 . 2 . 4 . 5 .");
    score.Play(BELLS, 28, "f5 - - - - - d5 - | c5 - - - - - . . | d5 - - - - - bb5 - | g5 - - - - - . .");

    score.PlayChords(LUTE, 32, 3, CHORDS, STROLLING);
    score.PlayChords(BASS, 32, 2, CHORDS, "0 . . . 2 . . .");
    score.Play(RECORDER, 32, CRIES);
    // Starts a bar late so that the long notes fall on bars 33, 35 and 37, where the recorder's
    // phrases come to rest.
    score.Play(BELLS, 33,
               "a5 - - - . . . . | . . . . . . . . | c6 - - - . . . . | . . . . . . . . | f6 - - - . . . .");
    score.Beat(TAMBOURINE, 32, 8, ". . . . 1 . . .");
    return std::move(score).Finish(0.3);
}

// Sixteen bars with the longest step of these pieces, 0.32. The harp plays throughout; the
// recorder has the first half, the viols and bells join in the second.
Track Loading() {
    Score score({.step = 0.32, .stepsInBar = 6, .bars = 16});
    score.PlayChords({Harp, 0.4, -0.2, 1, 2.8}, 0, 3, TUNE_CHORDS, "0 2 3 4 3 2");
    score.PlayChords({Harp, 0.4, -0.2, 1, 2.8}, 8, 3, "F C G Dm F C Am Am", "0 2 3 5 4 3");
    score.Play({Recorder, 0.15, 0.2}, 0, TUNE);
    score.PlayChords({Viols, 0.085, 0.1, 1}, 8, 4, "F C G Dm F C Am Am", "0+2 - - - - -");
    score.Play({Glockenspiel, 0.08, 0.4, 1, 1.4}, 8,
               "c6 - - a5 - - | g5 - - . . . | b5 - - g5 - - | a5 - - . . . | c6 - - d6 - - | e6 - - . . .");
    return std::move(score).Finish(0.4);
}

// The 36 bars are four of introduction and four sections of eight, from bars 4, 12, 20 and 28. The
// drum runs through all of them, while the other parts change with the sections.
Track Battle() {
    constexpr Player STRINGS{Pizzicato, 0.36, -0.3, 1, 0.7};
    constexpr Player LUTE{Lute, 0.36, 0.4, 1, 0.9};
    constexpr Player HORN{Horn, 0.17, 0.1, 0.9};
    constexpr Player VIOLS{Viols, 0.09, -0.2, 1};
    constexpr Player KRUMMHORN{Krummhorn, 0.34, 0.2, 0.6};
    constexpr Player RECORDER{Recorder, 0.15, -0.3, 0.7};
    constexpr Player DRUM{Drum, 0.32, -0.1, 1, 0.7};
    constexpr Player RIM{Rim, 0.13, 0.25, 1, 0.2};
    constexpr Player TAMBOURINE{Tambourine, 0.06, 0.45, 1, 0.3};
    constexpr const char* MARCH = "0 . 0 2 3 . 2 .";
    constexpr const char* STRUMMED = ". . 0+1+2 . . . 0+1+2 .";
    constexpr const char* CHORDS = "Dm Dm Bb C Dm F Gm Dm";
    constexpr const char* SONG =
        "d4 - - e4 f4 - g4 - | a4 - - - - - f4 g4 | bb4 - a4 - g4 - f4 - | g4 - - - e4 - c4 - |"
        "d4 - - e4 f4 - g4 - | a4 - - c5 c5 - a4 - | bb4 - a4 - g4 - e4 - | d4 - - - - - . .";
    Score score({.step = 0.23, .stepsInBar = 8, .bars = 36});

    score.Beat(DRUM, 0, 36, "1! . . 0.7 1 . 0.7 .");
    score.Beat(RIM, 0, 20, ". . 1 . . . 1 1.2");
    // The rim pauses from bar 20 on, apart from a call further down that brings it back for bars
    // 26 and 27 with a denser pattern, leading into the return of SONG.
    score.Beat(RIM, 28, 8, ". . 1 . . . 1 1.2");
    score.PlayChords(STRINGS, 0, 2, "Dm Dm C Dm", MARCH);
    score.PlayChords(LUTE, 0, 4, "Dm Dm C Dm", STRUMMED);

    score.PlayChords(STRINGS, 4, 2, CHORDS, MARCH);
    score.PlayChords(LUTE, 4, 4, CHORDS, STRUMMED);
    score.Play(HORN, 4, SONG);

    // The krummhorn takes over with short notes: the marchers at the back have short legs.
    constexpr const char* SHORT_LEGS = "Dm C Dm A Dm C F A";
    score.PlayChords(STRINGS, 12, 2, SHORT_LEGS, "0 . 2 . 0 . 2 .");
    score.Play(KRUMMHORN, 12,
               "d4 . f4 . a4 . f4 . | e4 . g4 . c5 . g4 . | f4 e4 f4 g4 a4 . d4 . | c#4 . e4 . a3 . . . |"
               "d4 . f4 . a4 . f4 . | e4 . g4 . c5 . g4 . | a4 g4 f4 e4 f4 . c4 . | e4 . c#4 . a3 . . .");
    score.Play(RECORDER, 15, ". . . . . . a5 a5");
    score.Play(RECORDER, 19, ". . . . a5 . a5 a5");
    score.Beat(TAMBOURINE, 12, 8, ". . 1 . . . 1 .");

    // A look at the enemy.
    constexpr const char* OTHER_SIDE = "Dm Bb Gm A Dm Bb Gm A";
    score.PlayChords(STRINGS, 20, 2, OTHER_SIDE, "0 . . . 0 . . .");
    score.PlayChords(LUTE, 20, 4, OTHER_SIDE, "0 . 1 . 2 . 1 .");
    // Two notes at a time. The last bar moves to c#4+g4 halfway, which over the A chord presses
    // towards the Dm of bar 28.
    score.Play(
        VIOLS, 20,
        "d4+f4 - - - - - - - | d4+f4 - - - - - - - | d4+g4 - - - - - - - | c#4+e4 - - - - - - - |"
        "f4+a4 - - - - - - - | f4+bb4 - - - - - - - | g4+bb4 - - - - - - - | e4+a4 - - - c#4+g4 - - -");
    score.Beat(RIM, 26, 2, "1 1 . 1 1 . 1 1");

    score.PlayChords(STRINGS, 28, 2, CHORDS, MARCH);
    score.PlayChords(LUTE, 28, 4, CHORDS, STRUMMED);
    score.Play(HORN, 28, SONG);
    // SONG an octave higher, written out note by note, so a change to SONG has to be made here as
    // well.
    score.Play(RECORDER, 28,
               "d5 - - e5 f5 - g5 - | a5 - - - - - f5 g5 | bb5 - a5 - g5 - f5 - | g5 - - - e5 - c5 - |"
               "d5 - - e5 f5 - g5 - | a5 - - c6 c6 - a5 - | bb5 - a5 - g5 - e5 - | d5 - - - - - . .");
    score.PlayChords(VIOLS, 28, 4, CHORDS, "0+1 - - - - - - -");
    score.Beat(TAMBOURINE, 28, 8, ". . 1 . . . 1 .");
    return std::move(score).Finish(0.2);
}

// The 56 bars have the shortest step of these pieces, 0.18. An introduction of four leads to
// sections of eight from bars 4, 12 and 20, a tense part of twelve at 28, and two more sections of
// eight from 40 and 48.
Track Jig() {
    constexpr Player STRINGS{Pizzicato, 0.36, -0.3, 1, 0.6};
    constexpr Player LUTE{Lute, 0.34, 0.4, 1, 0.8};
    constexpr Player RECORDER{Recorder, 0.19, -0.15, 0.75};
    constexpr Player KRUMMHORN{Krummhorn, 0.12, 0.2, 0.6};
    constexpr Player HORN{Horn, 0.16, 0.1, 0.85};
    constexpr Player VIOLS{Viols, 0.12, 0, 1};
    constexpr Player DRUM{Drum, 0.3, -0.1, 1, 0.6};
    constexpr Player RIM{Rim, 0.12, 0.25, 1, 0.2};
    constexpr Player TAMBOURINE{Tambourine, 0.05, 0.45, 1, 0.3};
    constexpr const char* HOPPING = "0 . 2 3 . 2";
    constexpr const char* STRUMMED = ". . 0+1+2 . . 0+1+2";
    constexpr const char* FIRST_CHORDS = "Dm Dm C C Dm Dm C Dm";
    constexpr const char* SECOND_CHORDS = "Dm Dm C C Bb C A Dm";
    constexpr const char* FIRST =
        "d5 e5 f5 a5 - f5 | d5 - a4 d5 - a4 | c5 d5 e5 g5 - e5 | c5 - g4 c5 - g4 |"
        "d5 e5 f5 a5 - f5 | d5 - a4 d5 e5 f5 | g5 f5 e5 c5 d5 e5 | d5 - - d5 - .";
    Score score({.step = 0.18, .stepsInBar = 6, .bars = 56});

    score.Beat(DRUM, 0, 56, "1! . . 0.8 . 0.7");
    score.Beat(RIM, 0, 28, ". . 1 . 1 1");
    score.Beat(RIM, 40, 16, ". . 1 . 1 1");
    score.PlayChords(STRINGS, 0, 2, "Dm Dm C Dm", HOPPING);
    score.PlayChords(LUTE, 0, 4, "Dm Dm C Dm", STRUMMED);

    score.PlayChords(STRINGS, 4, 2, FIRST_CHORDS, HOPPING);
    score.PlayChords(LUTE, 4, 4, FIRST_CHORDS, STRUMMED);
    // FIRST an octave lower, written out, so it has to change along with FIRST. The recorder
    // repeats the tune at its own height from bar 12.
    score.Play(KRUMMHORN, 4,
               "d4 e4 f4 a4 - f4 | d4 - a3 d4 - a3 | c4 d4 e4 g4 - e4 | c4 - g3 c4 - g3 |"
               "d4 e4 f4 a4 - f4 | d4 - a3 d4 e4 f4 | g4 f4 e4 c4 d4 e4 | d4 - - d4 - .");
    score.PlayChords(STRINGS, 12, 2, FIRST_CHORDS, HOPPING);
    score.PlayChords(LUTE, 12, 4, FIRST_CHORDS, STRUMMED);
    score.Play(RECORDER, 12, FIRST);

    score.PlayChords(STRINGS, 20, 2, SECOND_CHORDS, HOPPING);
    score.PlayChords(LUTE, 20, 4, SECOND_CHORDS, STRUMMED);
    score.Play(HORN, 20,
               "a4 - - f4 - - | a4 - - - - g4 | g4 - - e4 - - | g4 - - - - e4 |"
               "f4 - - d4 - - | g4 - - e4 - - | a4 - g4 f4 - e4 | d4 - - - - .");

    // A tense part with fewer notes, as if the musicians held their breath.
    constexpr const char* BREATHLESS = "Dm Dm Gm Gm Bb Bb A A Dm Dm Gm A";
    // Twelve chords instead of the usual eight, so this part fills bars 28 to 39. The rim is
    // silent for just as long.
    score.PlayChords(STRINGS, 28, 2, BREATHLESS, "0 . . . . 0");
    score.PlayChords(LUTE, 28, 4, BREATHLESS, ". . 1 . . 2");
    score.PlayChords(VIOLS, 28, 3, BREATHLESS, "2+3 - - - - -");
    score.Play(RECORDER, 34, ". . . a5 - . | . . . . . . | . . . . a5 a5");

    score.PlayChords(STRINGS, 40, 2, SECOND_CHORDS, HOPPING);
    score.Play(RECORDER, 40,
               "a5 - f5 a5 - f5 | a5 g5 f5 e5 f5 g5 | g5 - e5 g5 - e5 | g5 f5 e5 d5 e5 c5 |"
               "f5 - d5 bb4 - d5 | g5 - e5 c5 - e5 | a5 g5 f5 e5 d5 c#5 | d5 - - d5 - .");
    score.PlayChords(STRINGS, 48, 2, FIRST_CHORDS, HOPPING);
    score.PlayChords(LUTE, 48, 4, FIRST_CHORDS, STRUMMED);
    score.Play(RECORDER, 48, FIRST);
    score.PlayChords(HORN, 48, 3, FIRST_CHORDS, "3 - - 2 - -");
    score.Beat(TAMBOURINE, 40, 16, ". . . 1 . .");
    return std::move(score).Finish(0.2);
}

// The 28 bars are four of introduction and three sections of eight, from bars 4, 12 and 20. A
// half-step move from D minor to Eb and back ties them together: it is in the viols, the stealthy
// steps and the chords.
Track Boss() {
    constexpr Player HORN{Horn, 0.22, -0.15, 0.85};
    constexpr Player CHOIR{Choir, 0.13, 0.1, 1};
    constexpr Player VIOLS{Viols, 0.25, 0, 1};
    constexpr Player TIPTOES{Pizzicato, 0.6, 0.3, 1, 0.7};
    constexpr Player LUTE{Lute, 0.6, 0.1, 1, 1.2};
    constexpr Player RECORDER{Recorder, 0.19, -0.3, 0.9};
    constexpr Player KRUMMHORN{Krummhorn, 0.11, -0.3, 0.45};
    constexpr Player DRUM{Drum, 0.34, 0, 1, 1.1};
    constexpr Player RIM{Rim, 0.12, 0.3, 1, 0.2};
    Score score({.step = 0.27, .stepsInBar = 8, .bars = 28});

    // The boss breathes.
    score.Beat(DRUM, 0, 28, "1.1! . . . . . 1.1 0.9");
    score.Play(VIOLS, 0,
               "d2+d3 - - - - - - - | d2+d3 - - - - - - - | eb2+eb3 - - - - - - - | d2+d3 - - - - - - -");
    constexpr const char* BREATH =
        ". . . . d5 - - - | . . . . d5 - - - | . . . . eb5 - - - | . . . . d5 - - -";
    // Enters on the fifth step, in the middle of each long viol note, and rises to eb5 in the same
    // bar as the viols.
    score.Play(RECORDER, 0, BREATH);

    // Somebody sneaks up for a closer look.
    constexpr const char* STEPS =
        "d3 . f3 . a3 . f3 . | eb3 . g3 . bb3 . g3 . | d3 . f3 . a3 . d4 . | c#4 . . . a3 . . . |"
        "d3 . f3 . a3 . f3 . | eb3 . g3 . bb3 . g3 . | a3 g3 f3 e3 d3 . . . | . . a3 . d3 . . .";
    constexpr const char* LIGHT_STEPS = "0 . 1 . 2 . 1 .";
    score.Play(TIPTOES, 4, STEPS);
    // Two calls, because the lute is silent in bar 7. It leaves out bars 10 and 11 as well, and in
    // bars 7 and 10 the krummhorn puts two notes at the end.
    score.PlayChords(LUTE, 4, 4, "Dm Eb Dm", LIGHT_STEPS);
    score.PlayChords(LUTE, 8, 4, "Dm Eb", LIGHT_STEPS);
    score.Play(KRUMMHORN, 7, ". . . . . . a3 a3");
    score.Play(KRUMMHORN, 10, ". . . . . . d4 c#4");
    score.Beat(RIM, 4, 8, ". . 1 . . . 1 .");

    constexpr const char* CHORDS = "Dm Dm Eb Dm Gm Dm Eb A";
    score.PlayChords(CHOIR, 12, 3, CHORDS, "0+2+4 - - - - - - -");
    // The horn has two parts at once: this one follows the chords, while the call below carries
    // the melody and waits for one bar.
    score.PlayChords(HORN, 12, 2, CHORDS, "0! . . 0 0 . 2 .");
    score.Play(HORN, 12,
               ". . . . . . . . | d4 - - - eb4 - d4 - | bb3 - - - - - - - | a3 - - - - - . . |"
               "g3 - - - a3 - bb3 - | a3 - - - f3 - - - | g3 - - - bb3 - - - | a3 - - - c#4 - - -");
    // Doubles the last four bars of the horn melody an octave higher, up to the c#5 over the A
    // chord of bar 19.
    score.Play(RECORDER, 16,
               "g4 - - - a4 - bb4 - | a4 - - - f4 - - - | g4 - - - bb4 - - - | a4 - - - c#5 - - -");
    score.Beat(RIM, 12, 8, "1 . 1 1 . 1 1 .");

    // The visitor sneaks away again.
    score.Play(TIPTOES, 20, STEPS);
    score.PlayChords(LUTE, 20, 4, "Dm Eb Dm", LIGHT_STEPS);
    score.PlayChords(LUTE, 24, 4, "Dm Eb", LIGHT_STEPS);
    score.PlayChords(CHOIR, 20, 3, "Dm Eb Dm A", "0+2 - - - - - - -");
    score.Play(VIOLS, 24,
               "d2+d3 - - - - - - - | eb2+eb3 - - - - - - - | d2+d3 - - - - - - - | a2+a3 - - - - - - -");
    // BREATH would not fit here: the Eb chord now comes in the second of the four bars, 25, and
    // not in the third, so eb5 moves with it.
    score.Play(RECORDER, 24, ". . . . d5 - - - | . . . . eb5 - - - | . . . . d5 - - - | . . . . d5 - - -");
    return std::move(score).Finish(0.3);
}

}  // namespace music
