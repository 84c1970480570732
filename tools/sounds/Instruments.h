#pragma once

#include <numbers>

#include "tools/sounds/Track.h"

/// Who plays in the game's music. `length` is how long a note is held; `seed` makes each a little different.
using Instrument = Track::Wave (*)(double frequency, double length, unsigned seed);

constexpr double TURN = 2 * std::numbers::pi;
/// How long a note may sound on after it was let go.
constexpr double RELEASE = 0.12;

/// Keys of a piano; 60 is the middle C.
double Pitch(double key);

/// A soft mallet on wood or glass: higher partials fade sooner.
Track::Wave Bell(double frequency, double decay, double brightness = 0.35);

/// Noise around a frequency that may glide, shaped by a volume over time.
Track::Wave Noise(unsigned seed, const Track::Wave& frequency, double width, const Track::Wave& volume);

// These ring on by themselves.
Track::Wave Lute(double frequency, double length, unsigned seed);
Track::Wave Harp(double frequency, double length, unsigned seed);
Track::Wave Glockenspiel(double frequency, double length, unsigned seed);
/// Muted strings, for bass lines and tiptoeing.
Track::Wave Pizzicato(double frequency, double length, unsigned seed);

// These are held.
Track::Wave Recorder(double frequency, double length, unsigned seed);
/// Somewhere between a bassoon and a duck.
Track::Wave Krummhorn(double frequency, double length, unsigned seed);
Track::Wave Viols(double frequency, double length, unsigned seed);
Track::Wave Horn(double frequency, double length, unsigned seed);
Track::Wave Choir(double frequency, double length, unsigned seed);

// Their frequency only says how large they are: 1 is the usual size.
Track::Wave Drum(double size, double length, unsigned seed);
Track::Wave Rim(double size, double length, unsigned seed);
Track::Wave Tambourine(double size, double length, unsigned seed);
