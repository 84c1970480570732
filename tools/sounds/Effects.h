#pragma once

#include <functional>
#include <vector>

#include "tools/sounds/Track.h"

struct SoundFile {
    const char* name;
    std::function<Track()> make;
    /// The peak level that the file is normalised to; 0 leaves the level as it is.
    double peak = 0.7;
};

/// All sound effects, such as those of dice, blows, buttons and rewards.
std::vector<SoundFile> Effects();
