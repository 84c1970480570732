/*
 * Opens the popups for unclaimed rewards and for the start of a season, or reports false through
 * onOpen if there is nothing to show. When a popup does open, onClose moves into its config and
 * onOpen goes to Open.
 */
#include "client/season/rewards/SeasonPopupOpeners.h"

#include "client/core/GameServices.h"
#include "client/core/SeasonLookup.h"
#include "client/core/SeasonPassConfigs.h"
#include "game/localdata/LocalDataManager.h"

namespace client {

void UnclaimedRewardsPopupOpener::OpenPopup(std::function<void(bool isOpened)> onOpen,
                                            std::function<void()> onClose) {
    const Gifts gifts = TakeGifts();
    if (gifts.empty()) return onOpen(false);
    Open(PanelType::SeasonRewardsPopup,
         framework::MakeConfig(SeasonPassRewardsPopupConfig{.gifts = gifts,
                                                            .labelTag = _labelTag,
                                                            .descriptionTag = _labelTag + "_DESCRIPTION",
                                                            .onClose = std::move(onClose)}),
         std::move(onOpen));
}

void SeasonStartPopupOpener::OpenPopup(std::function<void(bool isOpened)> onOpen,
                                       std::function<void()> onClose) {
    auto* const localData = GameServices::LocalData();
    const std::int32_t seen = localData ? localData->seasonInfoShown.Get() : 0;
    const std::int32_t season = CurrentSeason();
    // With season 5 seen and 6 running, the popup opens. Opening it doesn't store the season;
    // SeasonStartInfoPanel::StartSeason does that.
    if (season == 0 || season == seen) return onOpen(false);
    Open(PanelType::SeasonStartInfo, framework::MakeConfig(HomePopupConfig{std::move(onClose)}),
         std::move(onOpen));
}

}  // namespace client
