#include "client/core/GamePanel.h"
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "client/season/ranking/SeasonRankingSlot.h"

namespace client {
namespace {

SeasonRankingSlot* FindFirstRow() {
    const auto* const panel = PanelsManager::GetShowedPanel<GamePanel>(PanelType::SeasonBattles);
    return panel ? panel->Owner().GetInChildren<SeasonRankingSlot>() : nullptr;
}

engine::Routine OpenFirstRewards() {
    while (!FindFirstRow()) co_await engine::NextFrame();
    // The server's answer would close them.
    co_await engine::Seconds(1);
    FindFirstRow()->ToggleRewardInfo();
}

void ShowLeagueRewards() {
    PanelsManager::Show(PanelType::SeasonBattles);
    GameServices::CoroutineRunner()->Run(OpenFirstRewards());
}

void ShowManyLeagueRewards() {
    TellGame(R"({"static_leaguerewards": [
                    {"div": 2, "no": 1, "reward": {"gems": 174, "en": 116, "xp": 2500, "skins": [153, 153, 406]}}]})",
             ShowLeagueRewards);
}

constexpr PanelPicture RANKING_PICTURES[] = {
    {PanelType::SeasonBattles, "rewards", ShowLeagueRewards, 3},
    {PanelType::SeasonBattles, "many-rewards", ShowManyLeagueRewards, 3},
};

}  // namespace

std::span<const PanelPicture> SeasonRankingPictures() {
    return RANKING_PICTURES;
}

}  // namespace client
