#pragma once

#include <array>
#include <map>
#include <set>

#include "server/Documents.h"

namespace server {

class World;
struct Player;

// Of what "battle_log" holds.
bool IsBossEvent(const Json& battle);
/// Whether all of its lines are decided; also when there is no such battle.
bool IsOver(const Json& battle);
/// Whether the guild, if it is one, fights in it.
bool HasGuild(const Json& battle, std::int64_t guild);

/// What begins and ends by the clock: battles with their lines, boss events and seasons. Each day every guild
/// of the league fights another one. Battles in which no player has a part are only decided, not fought.
class Calendar {
public:
    explicit Calendar(World& world) : _world(world) {}

    /// Fills the days until the end of the season. Once, when the world is complete.
    void Plan();
    /// Ends and begins what is due at this second.
    void Pass();
    /// When Pass has something to do next.
    std::int64_t Next() const;
    /// Sees to it that this guild is in a battle or has one ahead.
    void Occupy(std::int64_t guild);
    /// Any battle of this season, also one that is long over or without players. Null if there is none.
    Json FindBattle(std::int64_t battle);
    /// A guild that is new, or had lost all its members, stands in the table at once and plays from the next
    /// season on.
    void EnterLeague(std::int64_t guild);
    /// The battle that a guild fights or has ahead; 0 for none.
    std::int64_t BattleOf(std::int64_t guild) const;
    /// Brings everybody's place by season points up to date.
    void RankPlayers();

private:
    bool HasPlayers(std::int64_t guild) const;
    /// Null when the season has no more for this guild.
    Json NextLeagueBattle(std::int64_t guild) const;
    /// From this one to the end of the season, for all guilds that have no battle on a day yet.
    void AddLeagueDays(std::int64_t first);
    /// Of the league's battles; null for any other.
    Json RowOf(std::int64_t battle) const;
    /// With all who fight in it, and with scores where lines are decided already.
    Json Compose(const Json& row) const;
    void Begin(const Json& row);
    void FinishLines(const std::string& id);
    void EndBattle(const std::string& id);
    /// Of a battle in which no player has a part.
    std::int64_t LinesDecided(const Json& row) const;
    void DecideUnseenBattles();
    /// From now on players see them only when they ask.
    void PutOldBattlesAway();
    /// Also from the lists of both guilds.
    void DeleteBattle(const std::string& id);
    void WriteResult(std::int64_t battle, std::int64_t points1, std::int64_t points2);
    /// Lines won, battles won and battles done, by the guild.
    using Tally = std::map<std::int64_t, std::array<std::int64_t, 3>>;
    /// Adds to the league's table.
    void Count(const Tally& won);
    void RankGuilds();

    void OpenBossEvent(const Json& plan);
    void EndBossEvent(const std::string& id);

    void EndSeason();
    void BeginSeason();
    /// Also writes the season into the player's career.
    void RewardSeason(Player& player);
    /// Gives what the player has earned in the season but not taken.
    void HandOver(Player& player);

    World& _world;
    std::int64_t _nextBattle = 9200;
    /// The battles in which players have or had a part.
    std::set<std::int64_t> _fought;
    /// Those of them that are put away, and others at which somebody has looked, until the season ends.
    std::map<std::int64_t, Json> _past;
    std::int64_t _nextUnseenLine = 0;
};

}  // namespace server
