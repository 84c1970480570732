#pragma once

#include "tools/sounds/Track.h"

/// The game's music. Every piece is a loop, and some quote the town's tune.
namespace music {

/// A quiet evening in the town.
Track Home();
/// The same town on a market day.
Track Market();
/// The town's tune, played while the game loads.
Track Loading();
/// The guild marches out, more or less in step.
Track Battle();
/// A fast dance, the other tune that battles play.
Track Jig();
/// For boss events: something large that nobody wants to wake.
Track Boss();

}  // namespace music
