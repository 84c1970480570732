/*
 * Answers questions about the league's battles by calendar day. The battles arrive as a flat list,
 * which `GetBattlesByDay` groups by day and sorts by start on first use. The day queries share
 * this cached grouping, while `GetBattle` searches the list itself. `Clear` drops the cache, so it
 * has to run before the list changes.
 */
#include "game/model/LeaguePreview.h"

#include <algorithm>
#include <iterator>
#include <ranges>

namespace game::model {

namespace {

// Rounds down to midnight, also for dates before 1970, where a plain cast would round up.
LeaguePreview::Day DayOf(framework::DateTime date) {
    return std::chrono::floor<std::chrono::days>(date);
}

}  // namespace

void ScheduledBattle::Describe(framework::NodeTable& table) {
    table.Add("b", &ScheduledBattle::battleId);
    table.Add("g1", &ScheduledBattle::guildId1);
    table.Add("g2", &ScheduledBattle::guildId2);
    table.Add("r1", &ScheduledBattle::score1);
    table.Add("r2", &ScheduledBattle::score2);
    table.Add("ts", &ScheduledBattle::startTimestamp);
}

bool ScheduledBattle::IsOf(std::int64_t guildId) const {
    return ValueOf(guildId1) == guildId || ValueOf(guildId2) == guildId;
}

framework::DateTime ScheduledBattle::GetStartDate() const {
    return framework::TimeUtils::TimestampToDateTime(ValueOf(startTimestamp));
}

void LeaguePreview::Clear() {
    _battlesByDay.reset();
    Array::Clear();
}

std::vector<LeaguePreview::Day> LeaguePreview::GetAllDays() const {
    std::vector<Day> days;
    for (const auto& [day, battles] : GetBattlesByDay()) days.push_back(day);
    return days;
}

LeaguePreview::Battle LeaguePreview::GetBattle(std::int64_t battleId) const {
    // If a battle is listed more than once, the last entry counts.
    for (const Battle& battle : Value() | std::views::reverse)
        if (ValueOf(battle->battleId) == battleId) return battle;
    return nullptr;
}

// The pointer leads into the cache, so it must not be kept beyond the next `Clear`.
const LeaguePreview::Battles* LeaguePreview::GetBattles(Day day) const {
    const auto battles = GetBattlesByDay().find(day);
    return battles == GetBattlesByDay().end() ? nullptr : &battles->second;
}

LeaguePreview::Battle LeaguePreview::GetMyBattle(Day day, std::int64_t myGuildId) const {
    const Battles* const battles = GetBattles(day);
    if (!battles) return nullptr;
    for (const Battle& battle : *battles)
        if (battle->IsOf(myGuildId)) return battle;
    return nullptr;
}

std::int32_t LeaguePreview::GetLeagueDay(std::int64_t battleId) const {
    const Battle battle = GetBattle(battleId);
    if (!battle) return 0;
    const BattlesByDay& days = GetBattlesByDay();
    // Counts the days up to and including the battle's own. With battles on the 3rd, 5th and 8th,
    // one on the 5th gives 2, because `upper_bound` stops at the 8th.
    return static_cast<std::int32_t>(
        std::distance(days.begin(), days.upper_bound(DayOf(battle->GetStartDate()))));
}

bool LeaguePreview::IsSameDay(std::optional<framework::DateTime> d1, std::optional<framework::DateTime> d2) {
    // Two missing dates count as the same day, a missing and a present one don't.
    return d1 && d2 ? DayOf(*d1) == DayOf(*d2) : d1.has_value() == d2.has_value();
}

std::int32_t LeaguePreview::GetDaysDifference(framework::DateTime d1, framework::DateTime d2) {
    // Compares dates, not elapsed time: from 23:50 to 00:10 the next day is 1, though only 20
    // minutes pass.
    return static_cast<std::int32_t>((DayOf(d1) - DayOf(d2)).count());
}

const LeaguePreview::BattlesByDay& LeaguePreview::GetBattlesByDay() const {
    if (_battlesByDay) return *_battlesByDay;
    // Filled in place. An empty list also leaves a map here, so it isn't grouped again on each
    // call.
    BattlesByDay& days = _battlesByDay.emplace();
    for (const Battle& battle : Value()) days[DayOf(battle->GetStartDate())].push_back(battle);
    // Battles with the same start keep their list order, which decides the one that `GetMyBattle`
    // returns.
    for (auto& [day, battles] : days)
        std::ranges::stable_sort(battles, {}, [](const Battle& b) { return ValueOf(b->startTimestamp); });
    return days;
}

}  // namespace game::model
