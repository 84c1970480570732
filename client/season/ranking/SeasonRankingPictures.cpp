/*
 * Provides pictures of the season battles panel with a row's rewards toggled, one with the data as
 * it stands and one with a simulated reward for place 1 in division 2. Both use ShowLeagueRewards,
 * which opens the panel and toggles the rewards only when the panel is ready.
 */
#include "client/core/GamePanel.h"
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "client/season/ranking/SeasonRankingSlot.h"

namespace client {
namespace {

void ShowLeagueRewards() {
    PanelsManager::Show(PanelType::SeasonBattles);
    // Wait for the server's response, which would otherwise close the rewards.
    WhenReady<GamePanel>(PanelType::SeasonBattles, [](const GamePanel& panel) {
        panel.Owner().GetInChildren<SeasonRankingSlot>()->ToggleRewardInfo();
    });
}

void ShowManyLeagueRewards() {
    SimulateUpdate(R"({"static_leaguerewards": [
                    {"div": 2, "no": 1, "reward": {"gems": 174, "en": 116, "xp": 2500, "skins": [153, 153, 406]}}]})",
                   ShowLeagueRewards);
}

constexpr PanelPicture RANKING_PICTURES[] = {
    {PanelType::SeasonBattles, "rewards", ShowLeagueRewards},
    {PanelType::SeasonBattles, "many-rewards", ShowManyLeagueRewards},
};

}  // namespace

std::span<const PanelPicture> SeasonRankingPictures() {
    return RANKING_PICTURES;
}

}  // namespace client
