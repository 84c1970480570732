#pragma once

#include <functional>
#include <vector>

#include "tools/sounds/Track.h"

struct SoundFile {
    const char* name;
    std::function<Track()> make;
    /// How loud its loudest moment becomes; 0 leaves it as it is.
    double peak = 0.7;
};

/// The sounds of dice, blows, buttons and rewards.
std::vector<SoundFile> Effects();
