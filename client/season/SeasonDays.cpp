/*
 * Answers the season screens' questions about dates: whether the league is known, what day it is,
 * when the next one begins and whether a battle is ahead. Everything that depends on the present
 * time reads it from `GetCurrentTimestamp`.
 */
#include "client/season/SeasonDays.h"

#include "client/core/GameServices.h"
#include "framework/core/Culture.h"
#include "game/model/Root.h"

namespace client {

bool IsLeagueKnown() {
    const auto* const league = GameServices::Data(&game::model::Root::leaguePreview);
    return league && !league->Value().empty();
}

game::model::LeaguePreview::Day Today() {
    return std::chrono::floor<std::chrono::days>(
        framework::TimeUtils::TimestampToDateTime(GameServices::GetCurrentTimestamp()));
}

std::int64_t NextMidnight() {
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    const framework::DateTime time = framework::TimeUtils::TimestampToDateTime(now);
    // At 22:00, midnight is two hours away, so the result is `now` + 7200.
    return now + std::chrono::seconds(Today() + std::chrono::days(1) - time).count();
}

bool IsAhead(const game::model::ScheduledBattle& battle) {
    // A battle that starts in this very second still counts as ahead.
    return ValueOf(battle.startTimestamp) >= GameServices::GetCurrentTimestamp();
}

std::string FormatDate(framework::DateTime time, std::string_view pattern) {
    return framework::Culture::Current().Format(time, pattern).value_or("");
}

}  // namespace client
