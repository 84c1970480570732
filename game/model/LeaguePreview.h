#pragma once

#include <chrono>
#include <map>
#include <optional>

#include "framework/core/TimeUtils.h"
#include "framework/databinding/Array.h"
#include "framework/databinding/NodeOf.h"
#include "framework/databinding/Primitive.h"

namespace game::model {

/// A battle between two guilds of the league.
class ScheduledBattle : public framework::NodeOf<ScheduledBattle> {
public:
    static void Describe(framework::NodeTable& table);

    bool IsOf(std::int64_t guildId) const;
    /// In the device's time zone.
    framework::DateTime GetStartDate() const;

    framework::Leaf<std::int64_t> battleId;
    framework::Leaf<std::int64_t> guildId1;
    framework::Leaf<std::int64_t> guildId2;
    framework::Leaf<std::int64_t> score1;
    framework::Leaf<std::int64_t> score2;
    framework::Leaf<std::int64_t> startTimestamp;
};

/// The league's battles, which are played on several days: calendar days of the device's time zone.
class LeaguePreview : public framework::Array<ScheduledBattle> {
public:
    using Day = std::chrono::local_days;
    using Battle = std::shared_ptr<ScheduledBattle>;
    using Battles = std::vector<Battle>;

    /// Each update clears first, too.
    void Clear() override;

    /// The first one first.
    std::vector<Day> GetAllDays() const;
    Battle GetBattle(std::int64_t battleId) const;
    /// By their start. Null for a day without battles.
    const Battles* GetBattles(Day day) const;
    /// The first one that the guild has on this day.
    Battle GetMyBattle(Day day, std::int64_t myGuildId) const;
    /// From 1 on; 0 when there is no such battle.
    std::int32_t GetLeagueDay(std::int64_t battleId) const;

    static bool IsSameDay(std::optional<framework::DateTime> d1, std::optional<framework::DateTime> d2);
    /// Midnights between the two, below 0 when d1 is the earlier one.
    static std::int32_t GetDaysDifference(framework::DateTime d1, framework::DateTime d2);

private:
    using BattlesByDay = std::map<Day, Battles>;

    const BattlesByDay& GetBattlesByDay() const;

    /// Made when first asked for.
    mutable std::optional<BattlesByDay> _battlesByDay;
};

}  // namespace game::model
