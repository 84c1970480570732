#pragma once

#include "tools/sounds/Track.h"

/// The game's music. Each piece goes on for ever, and some hum the tune of the town.
namespace music {

/// An evening in the town, with time to think.
Track Home();
/// The same town on a market day.
Track Market();
/// The tune as it begins, while the game loads.
Track Loading();
/// The guild marches out, more or less in step.
Track Battle();
/// The way home would be quieter, but it isn't time yet.
Track Jig();
/// Something large that one would rather not wake.
Track Boss();

}  // namespace music
