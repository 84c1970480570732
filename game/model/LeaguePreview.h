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

/// The league battles of the player's division. Days are calendar days in the device's time zone.
class LeaguePreview : public framework::Array<ScheduledBattle> {
public:
    using Day = std::chrono::local_days;
    using Battle = std::shared_ptr<ScheduledBattle>;
    using Battles = std::vector<Battle>;

    /// Every update calls this first.
    void Clear() override;

    /// Earliest first.
    std::vector<Day> GetAllDays() const;
    Battle GetBattle(std::int64_t battleId) const;
    /// Sorted by start. Null for a day without battles.
    const Battles* GetBattles(Day day) const;
    /// Returns the guild's first battle on this day, or null.
    Battle GetMyBattle(Day day, std::int64_t myGuildId) const;
    /// Returns the number of the battle's day, counted from 1 among the days with battles. 0 if there is no
    /// such battle.
    std::int32_t GetLeagueDay(std::int64_t battleId) const;

    static bool IsSameDay(std::optional<framework::DateTime> d1, std::optional<framework::DateTime> d2);
    /// Returns the number of midnights from `d2` to `d1`; negative if `d1` is earlier.
    static std::int32_t GetDaysDifference(framework::DateTime d1, framework::DateTime d2);

private:
    using BattlesByDay = std::map<Day, Battles>;

    const BattlesByDay& GetBattlesByDay() const;

    /// Built when first needed after an update.
    mutable std::optional<BattlesByDay> _battlesByDay;
};

}  // namespace game::model
