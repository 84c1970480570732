#pragma once

#include <numbers>

#include "tools/sounds/Track.h"

/// Returns the sound of one note. `length` is how long the note is held, in seconds; `seed` varies the notes
/// of most instruments slightly.
using Instrument = Track::Wave (*)(double frequency, double length, unsigned seed);

constexpr double TURN = 2 * std::numbers::pi;
/// How long a note takes to fade after it is released, in seconds.
constexpr double RELEASE = 0.12;

/// Returns the frequency of a piano key, numbered as in MIDI: 60 is middle C.
double Pitch(double key);

/// The sound of a bell or chime, struck softly. Higher partials fade sooner. `decay` is in seconds;
/// `brightness` is the volume of the higher partials.
Track::Wave Bell(double frequency, double decay, double brightness = 0.35);

/// Noise around a frequency. Both `frequency` and `volume` may change over time.
Track::Wave Noise(unsigned seed, const Track::Wave& frequency, double width, const Track::Wave& volume);

// Plucked and struck instruments, which fade at their own pace.
Track::Wave Lute(double frequency, double length, unsigned seed);
Track::Wave Harp(double frequency, double length, unsigned seed);
Track::Wave Glockenspiel(double frequency, double length, unsigned seed);
/// Muted strings, for bass lines and tiptoeing.
Track::Wave Pizzicato(double frequency, double length, unsigned seed);

// Instruments that sound as long as the note is held.
Track::Wave Recorder(double frequency, double length, unsigned seed);
/// Sounds somewhere between a bassoon and a duck.
Track::Wave Krummhorn(double frequency, double length, unsigned seed);
Track::Wave Viols(double frequency, double length, unsigned seed);
Track::Wave Horn(double frequency, double length, unsigned seed);
Track::Wave Choir(double frequency, double length, unsigned seed);

// Percussion. Its `size` takes the place of the frequency: 1 is the usual size, larger ones sound lower.
Track::Wave Drum(double size, double length, unsigned seed);
Track::Wave Rim(double size, double length, unsigned seed);
Track::Wave Tambourine(double size, double length, unsigned seed);
