/*
 * Leads from a tap to a linked account. `OnClickConnect` starts the sign-in, whose callback `Link`
 * sends the id and token to the server, which may first ask for a confirmation through
 * `ConfirmTakeover`. `CheckConnection` then replaces this panel with the friends panel; it runs
 * both after the request and when the player's data changes, as either can come last.
 */
#include "client/friends/FacebookConnectPanel.h"

#include "client/core/PanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "client/friends/FacebookConnection.h"
#include "framework/core/Bind.h"
#include "game/actions/Gameplay.h"
#include "game/model/FacebookFriends.h"
#include "game/model/Root.h"

namespace client {

void FacebookConnectPanel::Describe(engine::Descriptor<FacebookConnectPanel>& d) {
    using Panel = FacebookConnectPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_loading, &Panel::_skin, &Panel::_skin2>();
    d.Methods<&Panel::OnClickConnect>();
}

void FacebookConnectPanel::OnClickConnect() {
    _loginHelper->FacebookLogin();
}

void FacebookConnectPanel::OnEvent(const game::model::Player&) {
    // Check again here, because the player's data may show the link only after the request has finished.
    if (_loading->State() <= 0) CheckConnection();
}

void FacebookConnectPanel::Awake() {
    // Must happen before the first tap, as `OnClickConnect` uses the helper without checking that
    // it exists.
    _loginHelper.emplace(
        _loading.Get(),
        LoginHelper::Callbacks{.onFacebookLoggedIn = framework::Bind<&FacebookConnectPanel::Link>(this),
                               .onSocialLoggedIn = {}});
}

void FacebookConnectPanel::OnEnable() {
    Listen(this);
    // A loading state left from an earlier opening would keep `OnEvent` from checking the
    // connection.
    _loading->SetState(false);
    ShowReward();
}

void FacebookConnectPanel::ShowReward() const {
    const auto* const rewards = GameServices::Data(&game::model::Root::facebookFriendsRewards);
    const auto reward = rewards ? rewards->GetRewardForFacebookConnect() : nullptr;
    // Without reward data, both slots are set up with id 0.
    const game::model::SkinItemConfig first(reward ? ValueOf(reward->skinId1) : 0, 1);
    const game::model::SkinItemConfig second(reward ? ValueOf(reward->skinId2) : 0, 1);
    _skin->Setup(&first);
    _skin2->Setup(&second);
}

void FacebookConnectPanel::Link(const std::string& facebookId, const std::string& token) {
    auto* const game = GameServices::Gameplay();
    if (!game) return;
    const auto finish = [this](bool isLinked) {
        if (!isLinked) _loginHelper->RejectAccount();
        _loading->SetState(false);
        // Also runs after a failure, where it does nothing unless the accounts are linked anyway.
        CheckConnection();
    };
    game->socialActions.SetPlatformId({.facebookId = facebookId, .facebookToken = token},
                                      framework::Bind(this, finish),
                                      framework::Bind<&FacebookConnectPanel::ConfirmTakeover>(this));
}

void FacebookConnectPanel::ConfirmTakeover(std::function<void(bool)> confirm) {
    // The player has to decide now, so the panel stops showing that it is loading.
    _loading->SetState(false);
    PanelsManager::Show(PanelType::Confirm, ConfirmPanelConfig{.translationTag = "T_FACEBOOK_ACCOUNT_WARNING",
                                                               .parameters = {},
                                                               .onConfirm = std::move(confirm)});
}

void FacebookConnectPanel::CheckConnection() {
    // An answer can arrive after the panel has closed; it must not open the friends panel then.
    if (!Owner().IsActive() || !FacebookConnection::IsLinked()) return;
    ForceClose();
    PanelsManager::Show(PanelType::FriendsPanel);
}

}  // namespace client
