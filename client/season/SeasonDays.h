#pragma once

#include "game/model/LeaguePreview.h"

/// The season's calendar by the server's clock, in the device's time zone.
namespace client {

/// The states of a switch that shows battles, or says that there are none.
enum class BattlesState { None, Some, Unknown };

/// A reload leaves the league empty until it is asked for again.
bool IsLeagueKnown();

game::model::LeaguePreview::Day Today();
/// When `Today()` changes, by the server's clock.
std::int64_t NextMidnight();
/// Also in the second in which it starts.
bool IsAhead(const game::model::ScheduledBattle& battle);

/// As dates and times are written where the player lives: see `framework::Culture`.
std::string FormatDate(framework::DateTime time, std::string_view pattern);

}  // namespace client
