#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "client/shop/daily/DailyRewardsRegistration.h"

namespace client {
namespace {

void TellDay(bool isTaken, int lastDay) {
    TellGame(R"({"player": {"dailyreward_tkn": )" + std::string(isTaken ? "true" : "false") +
             R"(, "last_claimed_rew_day": )" + std::to_string(lastDay) + "}}");
}

/// What can be collected would come by itself between the pictures that follow.
engine::Routine ForgetOnceShown(int lastDay) {
    while (!PanelsManager::GetShowedPanel<GamePanel>(PanelType::DailyRewards)) co_await engine::NextFrame();
    co_await engine::Frames(3);
    TellDay(true, lastDay);
}

void ShowAfter(int lastDay) {
    TellDay(false, lastDay);
    PanelsManager::Show(PanelType::DailyRewards);
    GameServices::CoroutineRunner()->Run(ForgetOnceShown(lastDay));
}

constexpr PanelPicture DAILY_PICTURES[] = {
    {PanelType::DailyRewards, "", [] { ShowAfter(2); }, 2},
    {PanelType::DailyRewards, "second-week-ends", [] { ShowAfter(13); }, 2},
};

}  // namespace

std::span<const PanelPicture> DailyRewardsPictures() {
    return DAILY_PICTURES;
}

}  // namespace client
