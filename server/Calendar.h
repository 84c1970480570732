#pragma once

#include <array>
#include <map>
#include <set>

#include "server/Documents.h"

namespace server {

class World;
struct Player;

// These functions take an entry of "battle_log".
bool IsBossEvent(const Json& battle);
/// Whether all lines of a battle are decided. True if `battle` is null.
bool IsOver(const Json& battle);
/// Whether the guild fights in this battle. False for guild 0.
bool HasGuild(const Json& battle, std::int64_t guild);

/// Starts and ends guild battles and their lines, boss events and seasons when they are due. Each day the
/// guilds of the league fight each other in pairs. Battles without players aren't played out: their lines are
/// decided by chance.
class Calendar {
public:
    explicit Calendar(World& world) : _world(world) {}

    /// Schedules the season's league battles, and decides the lines that are already over. Call this once,
    /// when the world is complete.
    void Plan();
    /// Starts and ends whatever is due by now.
    void CatchUp();
    /// When `CatchUp` next has something to do.
    std::int64_t NextTime() const;
    /// Makes sure that this guild is in a battle or has one coming up, except in a season's last hours.
    void EnsureBattle(std::int64_t guild);
    /// Returns a guild battle of this season, even if it ended long ago or has no players. Boss events are
    /// found only while they are in "battle_log". Null if there is none.
    Json FindBattle(std::int64_t battle);
    /// Adds a guild to the league's table if it is missing there, because it is new or had lost all its
    /// members. It fights in the league from the next season on.
    void EnterLeague(std::int64_t guild);
    /// The guild's current or next battle in "battle_log"; 0 if there is none.
    std::int64_t BattleOf(std::int64_t guild) const;
    /// Updates the ranking by season points, and sends players their new places.
    void RankPlayers();

private:
    bool HasPlayers(std::int64_t guild) const;
    /// Null if the guild has no more league battles this season.
    Json NextLeagueBattle(std::int64_t guild) const;
    /// Schedules league battles for each day from `first` to the end of the season, between guilds that have
    /// none that day.
    void ScheduleLeagueBattles(std::int64_t first);
    /// Returns the battle's entry in "league_preview"; null if it isn't a league battle.
    Json RowOf(std::int64_t battle) const;
    /// Creates a battle from `row`, which looks like an entry of "league_preview". Adds all fighters, and
    /// scores on lines that are already decided.
    Json CreateBattle(const Json& row) const;
    void BeginBattle(const Json& row);
    void FinishLines(const std::string& id);
    void EndBattle(const std::string& id);
    /// Returns how many lines of a battle without players are decided.
    std::int64_t LinesDecided(const Json& row) const;
    void DecideUnseenBattles();
    /// Removes old battles from "battle_log". Until the season ends, players can still request those between
    /// guilds.
    void ArchiveOldBattles();
    /// Removes a battle from "battle_log" and from the lists of both guilds.
    void DeleteBattle(const std::string& id);
    void WriteResult(std::int64_t battle, std::int64_t points1, std::int64_t points2);
    /// Lines won, battles won and battles fought, by guild id.
    using Tally = std::map<std::int64_t, std::array<std::int64_t, 3>>;
    /// Adds these results to the league's table.
    void AddResults(const Tally& won);
    void RankGuilds();

    void OpenBossEvent(const Json& plan);
    void EndBossEvent(const std::string& id);

    void EndSeason();
    void BeginSeason();
    /// Gives the player the rewards for their and their guild's final places, and adds the season to the
    /// player's career.
    void RewardSeason(Player& player);
    /// Lets the player still collect this season's remaining rewards from battle reports and the season pass.
    void GiveUncollectedRewards(Player& player);

    World& _world;
    std::int64_t _nextBattle = 9200;
    /// Guild battles that are or were in "battle_log". `DecideUnseenBattles` leaves them alone.
    std::set<std::int64_t> _fought;
    /// Finished guild battles that aren't in "battle_log" but can be requested: those that were removed from
    /// it, and those without players that somebody has looked at. Cleared when the season ends.
    std::map<std::int64_t, Json> _past;
    std::int64_t _nextUnseenLine = 0;
};

}  // namespace server
