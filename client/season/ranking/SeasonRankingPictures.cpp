#include "client/core/GamePanel.h"
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "client/season/ranking/SeasonRankingRegistration.h"
#include "client/season/ranking/SeasonRankingSlot.h"

namespace client {
namespace {

void ShowRewards() {
    PanelsManager::Show(PanelType::SeasonBattles);
    const auto showRewards = [] {
        const engine::Node& panel =
            PanelsManager::GetShowedPanel<GamePanel>(PanelType::SeasonBattles)->Owner();
        if (auto* const first = panel.GetInChildren<SeasonRankingSlot>()) first->ToggleRewardInfo();
    };
    GameServices::CoroutineRunner()->ScheduleWithSeconds(showRewards, 1);
}

constexpr PanelPicture PICTURES[] = {
    {PanelType::SeasonBattles, "rewards", ShowRewards, 2},
};

}  // namespace

std::span<const PanelPicture> SeasonRankingPictures() {
    return PICTURES;
}

}  // namespace client
