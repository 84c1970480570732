/*
 * Feeds the client a reward list and a claim state through a simulated server update, then
 * compares the first day and slot states found on screen with a table of expected pages.
 */
#include "client/core/PanelPicture.h"
#include "client/shop/daily/DailyRewardSlot.h"
#include "game/model/Rewards.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

using DailyRewardsTest = GameOnDevice;

TEST_F(DailyRewardsTest, PageDependsOnTheDayThatWasCollectedLast) {
    struct Case {
        int days;
        int last;
        bool isTaken;
        /// The first day on the page, and the `SlotState` of each day.
        std::string page;
    };
    // State 1 marks the day that can be collected, 0 the days before it and 2 the rest. After day
    // 6 of 7, day 7 changes from 1 to 2 once today's reward is taken. Lists of 0, 6 or 13 days,
    // and a last day beyond the end, give no page.
    const Case cases[] = {
        {7, 0, false, "1: 1222222"},
        {7, 6, false, "1: 0000001"},
        {7, 6, true, "1: 0000002"},
        {7, 7, false, "1: 1222222"},
        {14, 7, false, "8: 1222222"},
        {14, 13, false, "8: 0000001"},
        {14, 14, false, "1: 1222222"},
        {6, 0, false, ""},
        {7, 8, false, ""},
        {13, 7, false, ""},
        {0, 0, false, ""},
    };
    Start();
    EnterHome();
    for (const auto& [days, last, isTaken, page] : cases) {
        SCOPED_TRACE(std::to_string(days) + " days, after day " + std::to_string(last));
        std::string list;
        for (int day = 1; day <= days; ++day)
            list +=
                (day > 1 ? "," : "") + (R"({"day": )" + std::to_string(day)) + R"(, "reward": {"en": 1}})";
        SimulateUpdate(R"({"static_dailyloginrewards": [)" + list +
                       R"(], "player": {"last_claimed_rew_day": )" + std::to_string(last) +
                       R"(, "dailyreward_tkn": )" + (isTaken ? "true" : "false") + "}}");
        driver->Step(2);
        std::string found;
        for (const DailyRewardSlot& slot : FindDailyRewards()) {
            // Without slots this stays empty, which is what the cases without a page expect.
            if (found.empty()) found = std::to_string(slot.reward->day) + ": ";
            found += std::to_string(static_cast<int>(slot.state));
        }
        EXPECT_EQ(found, page);
    }
}

}  // namespace
}  // namespace client
