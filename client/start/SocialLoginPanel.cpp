/*
 * Turns a sign-in into a login and then into the start of the game. The login helper delivers an
 * account, LogIn sends it when no requests are pending, and the arriving login data closes the
 * panel and starts the game. The account is kept in a field, so that OnEnable can send it again
 * after a restart. Meanwhile, TryAgain repeats the start or the request for settings whenever the
 * panel is idle. Since events, taps and answers can overlap, closing goes through CloseOnce.
 */
#include "client/start/SocialLoginPanel.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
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

/// Returns the state that the server has set for the guest button; empty if it has set none.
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
    if (!_isClosing) _loginHelper->FacebookLogin();
}

void SocialLoginPanel::MobilePlatformLogin() {
    if (!_isClosing) _loginHelper->MobilePlatformLogin();
}

void SocialLoginPanel::PlayAsGuest() {
    // Only a value below 1 from the server refuses the tap. A missing setting counts as 1 here,
    // although ShowGuestButton counts it as 0 and hides the button.
    if (GuestButtonState().value_or(1) >= 1) StartTheGame();
}

void SocialLoginPanel::OnEvent(const game::model::GameStateEventData& event) {
    if (event.state != game::model::GameState::PlayerLoggedIn) return;
    // Cleared even if the panel is hidden, or its next opening would send an account that is no
    // longer needed.
    _account = {};
    if (IsActiveAndEnabled()) CloseOnce();
}

void SocialLoginPanel::OnEvent(const game::model::Login&) {
    _account = {};
    if (IsActiveAndEnabled()) StartTheGame();
}

void SocialLoginPanel::Awake() {
    Listen(this);
    const auto logIn = framework::Bind(this, [this](game::PlatformIds account) {
        _account = std::move(account);
        // Keep the account: if the sign-in's window has paused the game, the restart opens this panel again.
        StartRoutine(LogIn(false));
    });
    // Created once and not at each opening, so that a sign-in in progress keeps its helper while
    // the panel is closed. OnEnable then asks it whether it is still waiting.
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
    _isClosing = false;
    // TryAgain reads this switch too, and sends nothing while it is on.
    _loading->SetState(_loginHelper->IsWaiting() || !_account.IsEmpty());
    if (!_account.IsEmpty()) StartRoutine(LogIn(true));
    StartRoutine(TryAgain());
}

void SocialLoginPanel::ShowGuestButton() {
    const auto* const localData = GameServices::LocalData();
    // Decides whether a guest button may appear at all; the server's value then picks its form. If
    // the server sends 2 but the button isn't offered, the state is 0.
    const bool isOffered = !localData || localData->showPlayAsAGuestButton.Get() || localData->IsTokenLost();
    _guestButton->SetState(isOffered ? GuestButtonState().value_or(0) : 0);
}

engine::Routine SocialLoginPanel::LogIn(bool isSecondTime) {
    auto* const game = GameServices::Gameplay();
    // A pending request may be an earlier login, so its answer must arrive before the player's id
    // is checked.
    co_await engine::Until([game] { return game->RequestsInProgressCount() == 0; });
    // The server has accepted an earlier login, so the game is about to start.
    if (MyId() != 0) co_return;
    // The request needs a copy, because the field may be cleared on the next line. Clearing it
    // limits an account to two attempts: a third opening finds it empty.
    const game::PlatformIds account = _account;
    if (isSecondTime) _account = {};
    game->socialActions.LoginByPlatformId(account,
                                          framework::Bind<&SocialLoginPanel::OnLoginToPlatform>(this));
}

engine::Routine SocialLoginPanel::TryAgain() {
    constexpr float SECONDS_BEFORE_NEXT_TRY = 5;
    auto* const game = GameServices::Gameplay();
    const auto isIdle = [this, game] {
        return !_isClosing && _loading->State() == 0 && game->RequestsInProgressCount() == 0;
    };
    while (MyId() == 0) {
        // Wait for pending requests first, which may take longer than the pause on a slow connection.
        co_await engine::Until(isIdle);
        co_await engine::Seconds(SECONDS_BEFORE_NEXT_TRY);
        // The player may have started a sign-in during the pause. In that case, the loop waits
        // until the panel is idle again and then for another full five seconds.
        if (!isIdle()) continue;
        const auto* const settings = GameServices::Data(&game::model::Root::staticGameSettings);
        // With a token, the login itself is repeated. Without one, only missing or cleared
        // settings are requested, on which the guest button depends. The result can be ignored,
        // because the next round looks at the settings again.
        if (GameServices::LocalData()->HasToken())
            game->gameActions.Start();
        else if (!settings || settings->isCleared)
            game->gameActions.GetStartupConfig([](bool) {});
    }
}

void SocialLoginPanel::OnLoginToPlatform(bool success) {
    if (!success) _loginHelper->RejectAccount();
    // Success starts nothing here, since the Login event does that. Switching off the loading
    // state lets TryAgain continue after a failure.
    _account = {};
    _loading->SetState(0);
}

void SocialLoginPanel::StartTheGame() {
    if (!CloseOnce()) return;
    if (auto* const game = GameServices::Gameplay()) game->gameActions.Start();
}

bool SocialLoginPanel::CloseOnce() {
    // The first call gets the old value false and closes the panel; further calls get true and do
    // nothing. So StartTheGame sends at most one start for each opening, until OnEnable resets the
    // flag.
    if (std::exchange(_isClosing, true)) return false;
    ForceClose();
    return true;
}

}  // namespace client
