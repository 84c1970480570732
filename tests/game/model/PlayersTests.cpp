/*
 * Checks that a player's history is grouped by season, newest first, and that the packed
 * statistics of an entry are read by position.
 */
#include "framework/databinding/Root.h"
#include "game/model/PlayersInfo.h"

namespace game::model {
namespace {

TEST(PlayersHistoryTest, HistoryListsTheNewestSeasonFirst) {
    const auto histories = framework::ReadTree<PlayersHistory>(R"({"4":[
        {"s":3,"g":1,"v":[10,4,1,2,0,7]}, {"s":5,"g":2}, {"s":3,"g":3}, {"s":4,"g":4}]})");
    const auto history = histories->GetPlayerHistory(4);
    EXPECT_EQ(history->id, 4);
    std::vector<std::vector<std::int64_t>> guilds;
    for (const auto& season : history->GetHistoryBySeason()) {
        guilds.emplace_back();
        for (const auto& stats : season) guilds.back().push_back(ValueOf(stats->guildId));
    }
    // Season 5 comes first, then 4. Both entries of season 3 share a group and keep their order, 1
    // before 3.
    EXPECT_EQ(guilds, (std::vector<std::vector<std::int64_t>>{{2}, {4}, {1, 3}}));

    const PlayerHistoryData& data = *history->Value()[0]->data;
    EXPECT_EQ(data.wonLines, 10);
    EXPECT_TRUE(data.GuildTrophyWon());
    EXPECT_EQ(data.bosses, 2);
    EXPECT_FALSE(data.PlayerTrophyWon());
}

}  // namespace
}  // namespace game::model
