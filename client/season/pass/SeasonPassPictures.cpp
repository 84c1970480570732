/*
 * Opens the season pass panels in chosen states for pictures. A table pairs a panel type and a
 * name with a function that brings up the state, or with null where no function is given.
 * `ShowPass` feeds simulated player data and then opens the panel, while `ShowRewards` passes
 * made-up gifts straight to the popup.
 */
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "client/core/SeasonPassConfigs.h"
#include "framework/databinding/Root.h"
#include "framework/ui/MultiSwitches.h"
#include "game/model/Gift.h"

namespace client {
namespace {

void ShowPass(const std::string& pass) {
    // `pass` is spliced in as raw text, so it has to be a complete JSON object itself.
    SimulateUpdate(R"({"player": {"spass": )" + pass + "}}",
                   [] { PanelsManager::Show(PanelType::SeasonPassPanel); });
}

void ShowPremium() {
    // `ex` is computed from the current time, because a fixed number would sooner or later lie in
    // the past.
    ShowPass(R"({"pts": 800, "tkn_n": 127, "tkn_p": 3, "ex": )" +
             std::to_string(GameServices::GetCurrentTimestamp() + 1'000'000) + "}");
}

void ShowEnd() {
    ShowPass(R"({"pts": 3000, "tkn_n": 524287, "tkn_p": 0, "ex": 0})");
}

constexpr int MANY_SKINS[] = {206, 207, 208, 210, 405, 406, 507, 508, 607, 608, 703, 704, 153};

void ShowRewards(std::span<const int> skins) {
    SeasonPassRewardsPopupConfig config{.labelTag = "T_SEASON_REWARDS",
                                        .descriptionTag = "T_SEASON_REWARDS_DESCRIPTION"};
    for (const char* const gift : {R"({"type": 11, "cnt": 40, "skin1": 506})", R"({"type": 2, "cnt": 30})",
                                   R"({"type": 11, "cnt": 25, "type2": 1, "cnt2": 1500})"})
        config.gifts.push_back(framework::ReadTree<game::model::Gift>(gift, "a gift"));
    // With `MANY_SKINS` the popup gets 3 + 13 = 16 gifts, with an empty span just the three above.
    for (const int skin : skins)
        config.gifts.push_back(
            framework::ReadTree<game::model::Gift>(R"({"skin1": )" + std::to_string(skin) + "}", "a skin"));
    PanelsManager::Show(PanelType::SeasonRewardsPopup, config);
}

void ShowRanking() {
    PanelsManager::Show(PanelType::SeasonPassPanel);
    // The tab can only be looked up and switched once the panel exists, hence the callback.
    WhenReady<GamePanel>(PanelType::SeasonPassPanel, [](const GamePanel& panel) {
        panel.Owner().Find("Tabs")->Get<framework::MultiSwitchBroadcast>()->SetState(1);
    });
}

constexpr PanelPicture PASS_PICTURES[] = {
    {PanelType::SeasonPassPanel, "", nullptr, 3},
    {PanelType::SeasonPassBuyPanel, "", nullptr, 3},
    {PanelType::SeasonRewardsPopup, "", [] { ShowRewards({}); }},
    {PanelType::SeasonRewardsPopup, "many", [] { ShowRewards(MANY_SKINS); }, 2},
    {PanelType::SeasonPassPanel, "ranking", ShowRanking, 3},
    {PanelType::SeasonPassPanel, "premium", ShowPremium},
    {PanelType::SeasonPassPanel, "end", ShowEnd},
};

}  // namespace

std::span<const PanelPicture> SeasonPassPictures() {
    // The table has static storage, so the span stays valid after the return.
    return PASS_PICTURES;
}

}  // namespace client
