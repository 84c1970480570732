#pragma once

#include "framework/databinding/Array.h"
#include "framework/databinding/Map.h"
#include "framework/databinding/NodeOf.h"
#include "game/model/LeaguePreview.h"

namespace game::model {

class Reward;

/// A guild's row in the table of its division.
class LeagueRankingPosition : public framework::NodeOf<LeagueRankingPosition> {
public:
    static void Describe(framework::NodeTable& table);

    std::int64_t guildId = 0;
    std::int64_t linesWon = 0;
    std::int64_t battlesWon = 0;
    std::int64_t battlesDone = 0;
    /// Counted from 1.
    std::int32_t place = 0;
};

/// The table of the player's division, best guild first.
class LeagueRanking : public framework::Array<LeagueRankingPosition> {
public:
    using List = std::vector<std::shared_ptr<LeagueRankingPosition>>;

    const List& Positions() const { return Value(); }
    /// 0 if the guild isn't in the player's division.
    std::int32_t GetGuildPlace(std::int64_t guildId) const;
    /// Returns the guild's row with `offset` rows above and below it. For the first `offset` guilds, returns
    /// the first 2 * `offset` + 1 rows instead, and for the last 2 * `offset` guilds the last ones. Empty if
    /// the guild isn't in the table.
    List GetAroundGuild(std::int64_t guildId, std::int32_t offset) const;

protected:
    void OnUpdate() override;
};

/// The place of a guild or player in a ranking.
class RankingPlace : public framework::NodeOf<RankingPlace> {
public:
    static void Describe(framework::NodeTable& table);

    std::int32_t rankingPlace = 0;
};
using LeagueStat = RankingPlace;
using SeasonRankingPositionData = RankingPlace;

class LeagueStats : public framework::Map<std::int64_t, LeagueStat> {
public:
    /// 0 if the place isn't known.
    std::int32_t GetGuildPlace(std::int64_t guildId) const;
};

/// The player's own place in the season's ranking. The key is the player's id.
class SeasonRankingPosition : public framework::Map<std::int64_t, SeasonRankingPositionData> {
public:
    /// 0 if the player isn't ranked, or if the place isn't known.
    std::int32_t Get(std::int64_t playerId) const;
};

/// The ids of the season's best players, best first.
class PlayersSeasonRanking : public framework::Array<std::int64_t> {};

/// How many guilds of a division are promoted and demoted after the season.
class DivisionPromotion : public framework::NodeOf<DivisionPromotion> {
public:
    static constexpr std::int32_t GUILDS_IN_DIVISION = 16;

    static void Describe(framework::NodeTable& table);

    std::int32_t promoteCount = 0;
    std::int32_t demoteCount = 0;
};

class DivisionPromotionSetup : public framework::Map<std::int32_t, DivisionPromotion> {};

/// The reward for a place in a division.
class StaticLeagueReward : public framework::NodeOf<StaticLeagueReward> {
public:
    static void Describe(framework::NodeTable& table);

    std::int32_t division = 0;
    std::int32_t number = 0;
    std::shared_ptr<Reward> reward;
};

class StaticLeagueRewards : public framework::MapFromArray<std::string, StaticLeagueReward> {
public:
    std::shared_ptr<StaticLeagueReward> GetReward(std::int32_t division, std::int32_t place) const;

protected:
    std::string GetKey(const StaticLeagueReward& reward) const override;
};

}  // namespace game::model
