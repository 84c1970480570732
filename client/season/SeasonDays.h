#pragma once

#include "game/model/LeaguePreview.h"

/// The season's calendar. Uses the server's clock and the device's time zone.
namespace client {

/// The states of a switch that shows the battles or a message that there are none. Until `IsLeagueKnown`
/// returns true, it shows neither.
enum class BattlesState { None, Some, Unknown };

/// Whether battles of the player's division are loaded. They are missing after each start of the game, until
/// a screen requests them.
bool IsLeagueKnown();

game::model::LeaguePreview::Day Today();
/// Returns the server time at which `Today()` changes, in seconds. The result is an hour off if daylight
/// saving time begins or ends before that.
std::int64_t NextMidnight();
/// Whether the battle hasn't started yet. This is still true in the second in which it starts.
bool IsAhead(const game::model::ScheduledBattle& battle);

/// Formats `time` for the device's locale. `framework::Culture` explains the patterns.
std::string FormatDate(framework::DateTime time, std::string_view pattern);

}  // namespace client
