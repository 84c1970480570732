/*
 * Opens the level-up panel and the rewards popup with fixed sample rewards, so that neither needs
 * a real level-up or gift. A table pairs each panel type with the function that shows it, and
 * `RewardsPictures` hands that table out.
 */
#include "client/core/PanelConfigs.h"
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "framework/databinding/Root.h"
#include "game/model/Rewards.h"

namespace client {
namespace {

void ShowNewLevel() {
    // `ReadTree` turns this text into the model type that the panel's config takes, so the keys
    // have to suit `LevelUpRewards`.
    constexpr std::string_view REWARDS = R"({"en": 10, "gems": 5, "attack": [89, 92], "crit": [178, 184]})";
    PanelsManager::Show(PanelType::LevelUp,
                        LevelUpPanelConfig{.rewards = framework::ReadTree<game::model::LevelUpRewards>(
                                               REWARDS, "a new level's rewards")});
}

void ShowRewards() {
    PanelsManager::Show(
        PanelType::RewardsPopup,
        RewardsPopupConfig{.rewards = {std::make_shared<game::model::EnergyItemConfig>(30),
                                       std::make_shared<game::model::GemItemConfig>(50),
                                       std::make_shared<game::model::XpItemConfig>(1200)},
                           .label = GameServices::Localization()->Translate("T_SPECIAL_GIFT")});
}

constexpr PanelPicture PICTURES[] = {
    {PanelType::LevelUp, "", ShowNewLevel, 4},
    {PanelType::RewardsPopup, "", ShowRewards},
};

}  // namespace

std::span<const PanelPicture> RewardsPictures() {
    // The span only points to the table, which is fine as the table lives as long as the program.
    return PICTURES;
}

}  // namespace client
