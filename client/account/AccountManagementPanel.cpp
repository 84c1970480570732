/*
 * Links the player to Facebook or to the account of the device's platform, and logs them out. The
 * two connect methods only start a login in the helper. Its callbacks, set up in `Awake`, pass the
 * account to `Link`, which sends it on and gets the answer in `finish`, if needed after a question
 * to the player in `ConfirmTakeover`. `ShowAccounts` sets the switches from the current data when
 * the panel opens, after an answer, and when the player or the settings change.
 */
#include "client/account/AccountManagementPanel.h"

#include "client/core/PanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "client/core/PlatformAccounts.h"
#include "client/services/EnergyFullNotification.h"
#include "framework/core/Bind.h"
#include "framework/core/DeviceInfo.h"
#include "framework/services/social/IFacebook.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Root.h"

namespace client {
namespace {

using framework::DeviceInfo;
using framework::Platform;
using game::model::Player;

// Only the account that fits the device counts. A player linked to an Apple ID alone is shown as
// not linked on Android, and on other platforms the result is false.
bool IsLinkedToPlatform(const Player& player) {
    if (DeviceInfo::Platform == Platform::Android) return player.IsConnectedToGooglePlay();
    return DeviceInfo::Platform == Platform::IOS && player.IsConnectedToAppleId();
}

// A missing service counts as logged out. `LogOut` relies on this when it uses the service without
// another check.
bool IsLoggedInToFacebook() {
    const auto* const facebook = GameServices::GetService<framework::IFacebook>();
    return facebook && facebook->IsLoggedIn();
}

}  // namespace

void AccountManagementPanel::Describe(engine::Descriptor<AccountManagementPanel>& d) {
    d.Base<GamePanel>();
    d.RequiredFields<&AccountManagementPanel::_socialConnected, &AccountManagementPanel::_facebookConnected,
                     &AccountManagementPanel::_mobilePlatform, &AccountManagementPanel::_logOut,
                     &AccountManagementPanel::_loading>();
    d.Methods<&AccountManagementPanel::ConnectToSocial, &AccountManagementPanel::ConnectToFacebook,
              &AccountManagementPanel::LogOut>();
}

void AccountManagementPanel::ConnectToSocial() {
    _loginHelper->MobilePlatformLogin();
}

void AccountManagementPanel::ConnectToFacebook() {
    _loginHelper->FacebookLogin();
}

// Each service is checked on its own, so a missing one doesn't keep the other steps from running.
// The restart comes last, so that the token is already empty by then.
void AccountManagementPanel::LogOut() {
    if (IsLoggedInToFacebook()) GameServices::GetService<framework::IFacebook>()->LogOut();
    if (auto* const localData = GameServices::LocalData()) localData->token.Set("");
    if (auto* const notifications = GameServices::GetService<framework::INotificationScheduler>())
        notifications->CancelScheduledNotification(EnergyFullNotification::TYPE);
    if (auto* const game = GameServices::Gameplay()) game->gameActions.Restart();
}

// The helper is empty until this has run, and both connect methods use it without a check.
void AccountManagementPanel::Awake() {
    const auto linkFacebook = [this](const std::string& id, const std::string& token) {
        Link({.facebookId = id, .facebookToken = token});
    };
    const auto linkPlatform = [this](const std::string& id) { Link(PlatformAccount(id)); };
    _loginHelper.emplace(_loading.Get(),
                         LoginHelper::Callbacks{.onFacebookLoggedIn = framework::Bind(this, linkFacebook),
                                                .onSocialLoggedIn = framework::Bind(this, linkPlatform)});
}

void AccountManagementPanel::OnEnable() {
    Listen(this);
    // An earlier login may have left this switch on when the panel was closed.
    _loading->SetState(false);
    _mobilePlatform->SetState(DeviceInfo::Platform == Platform::IOS);
    ShowAccounts();
}

void AccountManagementPanel::ShowAccounts() {
    const auto* const player = GameServices::Data(&game::model::Root::player);
    const bool isSocialConnected = player && IsLinkedToPlatform(*player);
    // Needs both the link in the player's data and a login on this device. A linked player who
    // isn't logged in to Facebook here is shown as not connected.
    const bool isFacebookConnected = player && player->IsConnectedToFacebook() && IsLoggedInToFacebook();
    _socialConnected->SetState(isSocialConnected);
    _facebookConnected->SetState(isFacebookConnected);

    const auto* const settings = GameServices::Data(&game::model::Root::staticGameSettings);
    const bool isAlwaysOffered = settings && !settings->logoutButtonEnabled;
    _logOut->SetState(isFacebookConnected || (isAlwaysOffered && isSocialConnected));
}

void AccountManagementPanel::Link(const game::PlatformIds& ids) {
    auto* const game = GameServices::Gameplay();
    if (!game) return;
    const auto finish = [this](bool isLinked) {
        // The helper has to hear of a refused account, since it only knows that the login itself
        // worked. The switches are then set from the player's data, not from `isLinked`.
        if (!isLinked) _loginHelper->RejectAccount();
        _loading->SetState(false);
        ShowAccounts();
    };
    game->socialActions.SetPlatformId(ids, framework::Bind(this, finish),
                                      framework::Bind<&AccountManagementPanel::ConfirmTakeover>(this));
}

void AccountManagementPanel::ConfirmTakeover(std::function<void(bool)> confirm) {
    // The game now waits for the player, not for the server. The confirm panel takes over
    // `confirm` and passes on the decision.
    _loading->SetState(false);
    PanelsManager::Show(PanelType::Confirm,
                        ConfirmPanelConfig{.translationTag = "T_ACCOUNT_ALREADY_EXISTS_WARNING",
                                           .parameters = {},
                                           .onConfirm = std::move(confirm)});
}

}  // namespace client
