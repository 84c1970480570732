/*
 * Finds the places of guilds and players, and the rewards for league places. The rows of a ranking
 * arrive without places: `OnUpdate` numbers them from 1 in list order, and `GetGuildPlace` and
 * `GetAroundGuild` depend on that. As no row has place 0, 0 can stand for a guild that wasn't
 * found. Rewards are looked up by a text key.
 */
#include "game/model/League.h"

#include <algorithm>

#include "game/model/Rewards.h"

namespace game::model {

namespace {

// Division 3 and place 12 give "3_12". Without the separator, 1 and 11 would get the same key as
// 11 and 1.
std::string RewardKey(std::int32_t division, std::int32_t place) {
    return std::to_string(division) + "_" + std::to_string(place);
}

}  // namespace

void LeagueRankingPosition::Describe(framework::NodeTable& table) {
    table.AddItem(&LeagueRankingPosition::guildId);
    table.AddItem(&LeagueRankingPosition::linesWon);
    table.AddItem(&LeagueRankingPosition::battlesWon);
    table.AddItem(&LeagueRankingPosition::battlesDone);
}

std::int32_t LeagueRanking::GetGuildPlace(std::int64_t guildId) const {
    const auto position = std::ranges::find(Positions(), guildId, &LeagueRankingPosition::guildId);
    return position == Positions().end() ? 0 : (*position)->place;
}

LeagueRanking::List LeagueRanking::GetAroundGuild(std::int64_t guildId, std::int32_t offset) const {
    const std::int32_t place = GetGuildPlace(guildId);
    if (place == 0) return {};
    offset = std::max(offset, 0);
    const std::int32_t index = place - 1;
    const std::int32_t size = 2 * offset + 1;
    const auto count = static_cast<std::int32_t>(Positions().size());
    // With 16 rows and an offset of 2, `size` is 5. Place 12 starts at index 9 and gets places 10
    // to 14; place 13 would start at 10, but is moved to 11 and gets 12 to 16.
    std::int32_t start = index - offset;
    // If the guild is in one of the last `size` rows, but not in the first of them, return exactly these
    // rows, unless it is also one of the first `offset` guilds of the ranking.
    if (start >= 0 && index > count - size) start = count - size;
    // Negative for guilds near the top, and for tables shorter than `size`: 3 rows with an offset
    // of 2 can give 3 - 5 = -2.
    start = std::max(start, 0);
    const auto first = Positions().begin() + start;
    return List(first, first + std::min(size, count - start));
}

void LeagueRanking::OnUpdate() {
    std::int32_t place = 0;
    for (const auto& position : Positions()) position->place = ++place;
}

void RankingPlace::Describe(framework::NodeTable& table) {
    table.Add("position", &RankingPlace::rankingPlace);
}

std::int32_t LeagueStats::GetGuildPlace(std::int64_t guildId) const {
    const auto stat = Get(guildId);
    return stat ? stat->rankingPlace : 0;
}

std::int32_t SeasonRankingPosition::Get(std::int64_t playerId) const {
    // Qualified, because this method hides the map's own `Get`.
    const auto position = Map::Get(playerId);
    return position ? position->rankingPlace : 0;
}

void DivisionPromotion::Describe(framework::NodeTable& table) {
    table.AddItem(&DivisionPromotion::promoteCount);
    table.AddItem(&DivisionPromotion::demoteCount);
}

void StaticLeagueReward::Describe(framework::NodeTable& table) {
    table.Add("div", &StaticLeagueReward::division);
    table.Add("no", &StaticLeagueReward::number);
    table.Add("reward", &StaticLeagueReward::reward);
}

std::shared_ptr<StaticLeagueReward> StaticLeagueRewards::GetReward(std::int32_t division,
                                                                   std::int32_t place) const {
    return Get(RewardKey(division, place));
}

// Must build the same key as `GetReward`, so both use `RewardKey`.
std::string StaticLeagueRewards::GetKey(const StaticLeagueReward& reward) const {
    return RewardKey(reward.division, reward.number);
}

}  // namespace game::model
