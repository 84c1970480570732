#pragma once

#include "tools/sounds/Track.h"

/// The game's music. Each piece goes on for ever, and all but the boss's hum the tune of the town.
namespace music {

/// An evening in the town, with time to think.
Track Home();
/// The tune as it begins, while the game loads.
Track Loading();
/// The guild marches out, more or less in step.
Track Battle();
/// Something large that one would rather not wake.
Track Boss();

}  // namespace music
