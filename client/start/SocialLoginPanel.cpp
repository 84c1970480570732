#include "client/start/SocialLoginPanel.h"

#include "client/core/GameServices.h"
#include "client/core/PlatformAccounts.h"
#include "framework/core/Bind.h"
#include "framework/core/DeviceInfo.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/ControlNodes.h"

namespace client {
namespace {

using framework::DeviceInfo;
using framework::Platform;

/// Missing when the server doesn't say.
std::optional<std::int32_t> GuestButtonState() {
    const auto* const settings = GameServices::Data(&game::model::Root::staticGameSettings);
    return settings && settings->guestButtonState ? std::optional(settings->guestButtonState->Value())
                                                  : std::nullopt;
}

}  // namespace

void SocialLoginPanel::Describe(engine::Descriptor<SocialLoginPanel>& d) {
    d.Base<GamePanel>();
    d.RequiredFields<&SocialLoginPanel::_appleIdButton, &SocialLoginPanel::_googlePlayButton,
                     &SocialLoginPanel::_guestButton, &SocialLoginPanel::_loading>();
    d.Methods<&SocialLoginPanel::FacebookLogin, &SocialLoginPanel::MobilePlatformLogin,
              &SocialLoginPanel::PlayAsGuest>();
}

void SocialLoginPanel::FacebookLogin() {
    _loginHelper->FacebookLogin();
}

void SocialLoginPanel::MobilePlatformLogin() {
    _loginHelper->MobilePlatformLogin();
}

void SocialLoginPanel::PlayAsGuest() {
    if (GuestButtonState().value_or(1) >= 1) StartTheGame();
}

void SocialLoginPanel::OnEvent(const game::model::Login&) {
    _account = {};
    if (IsActiveAndEnabled()) StartTheGame();
}

void SocialLoginPanel::Awake() {
    Listen(this);
    const auto logIn = framework::Bind(this, [this](game::PlatformIds account) {
        _account = std::move(account);
        // A start that is under way opens the panel once more.
        if (IsActiveAndEnabled()) LogIn(_account);
    });
    _loginHelper.emplace(
        _loading.Get(),
        LoginHelper::Callbacks{
            .onFacebookLoggedIn =
                [logIn](const std::string& userId, const std::string& token) {
                    logIn(game::PlatformIds{.facebookId = userId, .facebookToken = token});
                },
            .onSocialLoggedIn = [logIn](const std::string& userId) { logIn(PlatformAccount(userId)); }});
}

void SocialLoginPanel::OnEnable() {
    _appleIdButton->Owner().SetActive(DeviceInfo::Platform == Platform::IOS);
    _googlePlayButton->Owner().SetActive(DeviceInfo::Platform == Platform::Android);
    ShowGuestButton();
    _hasChosen = false;
    _loading->SetState(_loginHelper->IsWaiting() || !_account.IsEmpty());
    if (!_account.IsEmpty()) LogIn(std::exchange(_account, {}));
}

void SocialLoginPanel::ShowGuestButton() {
    const auto* const localData = GameServices::LocalData();
    const bool isOffered = !localData || localData->showPlayAsAGuestButton.Get() || localData->IsTokenLost();
    _guestButton->SetState(isOffered ? GuestButtonState().value_or(0) : 0);
}

void SocialLoginPanel::LogIn(const game::PlatformIds& account) {
    if (auto* const game = GameServices::Gameplay())
        game->socialActions.LoginByPlatformId(account,
                                              framework::Bind<&SocialLoginPanel::OnLoginToPlatform>(this));
}

void SocialLoginPanel::OnLoginToPlatform(bool success) {
    if (!success) _loginHelper->RejectAccount();
    _account = {};
    _loading->SetState(0);
}

void SocialLoginPanel::StartTheGame() {
    if (std::exchange(_hasChosen, true)) return;
    ForceClose();
    if (auto* const game = GameServices::Gameplay()) game->gameActions.Start();
}

}  // namespace client
