/*
 * Checks how league battles are grouped into local calendar days, which rows of the ranking are
 * shown around a guild, and how rewards are looked up. The time zone is fixed by a constant of
 * this file, since the day of a battle depends on it. The battles are chosen close to midnight on
 * both sides of a clock change, where adding a fixed offset to UTC would give wrong days.
 */
#include "game/model/League.h"

#include <cstdlib>

#include "framework/databinding/Root.h"
#include "game/model/Rewards.h"
#include "tests/program/TestVariable.h"

namespace game::model {
namespace {

using framework::ReadTree;
using std::chrono::local_days;
using namespace std::chrono_literals;

/// The device's time zone is Central Europe, where the clocks go forward on 31 March 2024 at 1:00 UTC.
const tests::TestVariable ZONE("TZ", "CET-1CEST,M3.5.0,M10.5.0/3");

TEST(LeagueDaysTests, DaysBeginAtLocalMidnight) {
    // The battles start on 30 March 22:30, 31 March 21:30, 30 March 23:30, 31 March 22:30 and 30 March 8:00
    // UTC.
    const auto league = ReadTree<LeaguePreview>(R"([
        {"b":1,"ts":1711837800,"g1":5,"g2":6}, {"b":2,"ts":1711920600,"g1":7,"g2":5},
        {"b":3,"ts":1711841400,"g1":6,"g2":8}, {"b":4,"ts":1711924200,"g1":5,"g2":8},
        {"b":5,"ts":1711785600,"g1":7,"g2":8}])");
    const local_days first{2024y / 3 / 30};
    const local_days second{2024y / 3 / 31};
    const local_days third{2024y / 4 / 1};
    EXPECT_EQ(league->GetAllDays(), (std::vector{first, second, third}));
    // The index is the battle id and the value its day, counted from 1. Battle 3 starts at 23:30
    // UTC on 30 March, which is 0:30 on 31 March locally, so it belongs to day 2. Ids 0 and 6
    // don't exist and give 0.
    const int DAYS[] = {0, 1, 2, 2, 3, 1, 0};
    for (int battle = 0; battle < 7; ++battle) EXPECT_EQ(league->GetLeagueDay(battle), DAYS[battle]);

    const auto& battles = *league->GetBattles(first);
    ASSERT_EQ(battles.size(), 2u);
    // Battle 5 comes last in the JSON but starts at 9:00 local time, before battle 1 at 23:30, so
    // a day's battles are ordered by start.
    EXPECT_EQ(battles[0], league->GetBattle(5));
    // Guild 5 is the second guild of battle 2, so both sides have to be searched.
    EXPECT_EQ(league->GetMyBattle(second, 5), league->GetBattle(2));
    EXPECT_EQ(league->GetMyBattle(third, 7), nullptr);
    EXPECT_EQ(league->GetBattles(third + std::chrono::days(1)), nullptr);

    const auto late = league->GetBattle(2)->GetStartDate();
    EXPECT_EQ(late, second + 23h + 30min);
    // Just one hour lies between 23:30 and 0:30, but midnight is in between. The difference counts
    // calendar days, not spans of 24 hours.
    EXPECT_EQ(LeaguePreview::GetDaysDifference(league->GetBattle(4)->GetStartDate(), late), 1);
    EXPECT_EQ(LeaguePreview::GetDaysDifference(late, third), -1);
    EXPECT_TRUE(LeaguePreview::IsSameDay(late, second));
    EXPECT_FALSE(LeaguePreview::IsSameDay(late, std::nullopt));
    EXPECT_TRUE(LeaguePreview::IsSameDay(std::nullopt, std::nullopt));

    // An update replaces the whole preview, so the days of the earlier battles must disappear too.
    league->Update(*ReadTree<LeaguePreview>(R"([{"b":6,"ts":1711924200}])"));
    EXPECT_EQ(league->GetAllDays(), std::vector{third});
    league->Clear();
    EXPECT_TRUE(league->GetAllDays().empty());
}

TEST(LeagueTests, WindowAroundAGuildMovesAtTheEndsOfTheTable) {
    const auto table = [](int count) {
        std::string rows;
        // Ids start at 100, so the guild at index i has the id 100 + i and 99 is certain to be
        // missing.
        for (int guild = 100; guild < 100 + count; ++guild)
            rows += (rows.empty() ? "[" : ",[") + std::to_string(guild) + ",1,2,3]";
        return ReadTree<LeagueRanking>("[" + rows + "]");
    };
    // The window holds 2 * offset + 1 rows, or the whole table if that is shorter. Near the end it
    // moves early: index 12 of 16 with offset 2 gives 11 to 15, not 10 to 14. An offset of -1 acts
    // like 0.
    const struct {
        int count;
        int index;
        int offset;
        int first;
        int last;
    } CASES[] = {{16, 0, 2, 0, 4},    {16, 1, 2, 0, 4},    {16, 2, 2, 0, 4},    {16, 7, 2, 5, 9},
                 {16, 11, 2, 9, 13},  {16, 12, 2, 11, 15}, {16, 15, 2, 11, 15}, {3, 2, 2, 0, 2},
                 {3, 0, 2, 0, 2},     {8, 2, 3, 0, 6},     {6, 2, 2, 1, 5},     {16, 9, 0, 9, 9},
                 {16, 15, -1, 15, 15}};
    for (const auto& c : CASES) {
        const auto rows = table(c.count)->GetAroundGuild(100 + c.index, c.offset);
        ASSERT_FALSE(rows.empty());
        // Places count from 1 while the indices in the cases count from 0.
        EXPECT_EQ(rows.front()->place, c.first + 1) << c.index << " of " << c.count;
        EXPECT_EQ(rows.back()->place, c.last + 1) << c.index << " of " << c.count;
        EXPECT_EQ(rows.size(), static_cast<std::size_t>(c.last - c.first + 1));
    }
    EXPECT_TRUE(table(16)->GetAroundGuild(99, 2).empty());
}

TEST(LeagueTests, RewardsAreFoundByDivisionAndPlace) {
    const auto rewards =
        ReadTree<StaticLeagueRewards>(R"([{"div":2,"no":5,"reward":{"gems":9}},{"div":25,"no":1}])");
    EXPECT_EQ(ValueOf(rewards->GetReward(2, 5)->reward->gems), 9u);
    // Division 2 with place 51 and division 25 with place 1 have the same digits in a row, so a
    // key that just joined the numbers would find the wrong reward.
    EXPECT_EQ(rewards->GetReward(2, 51), nullptr);
}

}  // namespace
}  // namespace game::model
