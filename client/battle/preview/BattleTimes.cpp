/*
 * Formats a timestamp as a time of day and counts the season's days, with a fallback for each when
 * there is no result.
 */
#include "client/battle/preview/BattleTimes.h"

#include "client/core/GameServices.h"
#include "framework/core/Culture.h"
#include "framework/core/TimeUtils.h"
#include "game/model/LeaguePreview.h"
#include "game/model/Root.h"

namespace client {

std::string TimeOfDay(std::int64_t timestamp) {
    const framework::DateTime time = framework::TimeUtils::TimestampToDateTime(timestamp);
    return framework::Culture::Current().Format(time, "t").value_or("");
}

int DaysOfSeason() {
    constexpr int USUAL_DAYS = 30;
    const auto* const league = GameServices::Data(&game::model::Root::leaguePreview);
    const std::size_t days = league ? league->GetAllDays().size() : 0;
    // A missing preview and one without days both give 30; a preview with 28 days gives 28.
    return days > 0 ? static_cast<int>(days) : USUAL_DAYS;
}

}  // namespace client
