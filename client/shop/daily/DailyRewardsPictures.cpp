/*
 * Sets up the daily rewards popup for pictures. Each entry simulates the last collected day, and
 * in one case the list of rewards too, and then shows the popup through ShowAfter.
 */
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"

namespace client {
namespace {

void SimulateRewardDay(bool isTaken, int lastDay) {
    // One operand must be a std::string, because C strings can't be joined with `+`.
    SimulateUpdate(R"({"player": {"dailyreward_tkn": )" + std::string(isTaken ? "true" : "false") +
                   R"(, "last_claimed_rew_day": )" + std::to_string(lastDay) + "}}");
}

void ShowAfter(int lastDay) {
    // Leaves the day after `lastDay` ready to collect. With 13, that is day 14, the last one on
    // the second page.
    SimulateRewardDay(false, lastDay);
    PanelsManager::Show(PanelType::DailyRewards);
    // Mark the reward as collected. Otherwise the popup would open by itself while the next pictures are
    // taken.
    WhenReady(PanelType::DailyRewards, [lastDay] { SimulateRewardDay(true, lastDay); });
}

void ShowRichDays() {
    // Seven days fill exactly one page, as FindDailyRewards refuses fewer. They carry from one to
    // four kinds of reward.
    SimulateUpdate(R"({"static_dailyloginrewards": [
        {"No": 1, "day": 1, "reward": {"en": 10}},
        {"No": 2, "day": 2, "reward": {"en": 10, "gems": 5}},
        {"No": 3, "day": 3, "reward": {"en": 10, "gems": 5, "xp": 300}},
        {"No": 4, "day": 4, "reward": {"en": 100, "gems": 50, "xp": 3000}},
        {"No": 5, "day": 5, "reward": {"skin": 153, "gems": 50}},
        {"No": 6, "day": 6, "reward": {"skin": 153}},
        {"No": 7, "day": 7, "reward": {"en": 100, "gems": 50, "xp": 3000, "skin": 406}}]})");
    ShowAfter(2);
}

constexpr PanelPicture DAILY_PICTURES[] = {
    {PanelType::DailyRewards, "", [] { ShowAfter(2); }},
    {PanelType::DailyRewards, "second-week-ends", [] { ShowAfter(13); }},
    {PanelType::DailyRewards, "rich", ShowRichDays},
};

}  // namespace

std::span<const PanelPicture> DailyRewardsPictures() {
    return DAILY_PICTURES;
}

}  // namespace client
