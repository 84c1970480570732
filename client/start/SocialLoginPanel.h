#pragma once

#include <optional>

#include "client/core/GamePanel.h"
#include "client/services/LoginHelper.h"
#include "framework/core/Listens.h"
#include "framework/ui/VorlithButton.h"
#include "game/actions/SocialActions.h"
#include "game/model/ControlNodes.h"
#include "game/model/Events.h"

namespace client {

/// Lets players without a login on this device choose how to start: with an existing account or, if that is
/// offered, as a guest.
///
/// The sign-in's own window pauses the game, which then starts again. So when the panel is opened again, it
/// continues with the chosen account. If the device has a login that the server refuses, the panel keeps
/// trying it and closes as soon as the server accepts it.
class SocialLoginPanel final : public GamePanel,
                               public framework::Listens<game::model::GameStateEventData, game::model::Login,
                                                         game::model::StaticGameSettings> {
public:
    static void Describe(engine::Descriptor<SocialLoginPanel>& d);

    PanelType Type() const override { return PanelType::SocialLogin; }

    void FacebookLogin();
    void MobilePlatformLogin();
    void PlayAsGuest();

    void OnEvent(const game::model::GameStateEventData& event) override;
    /// Starts the game with the account's player, whose login data may arrive separately from the response.
    void OnEvent(const game::model::Login&) override;
    void OnEvent(const game::model::StaticGameSettings&) override { ShowGuestButton(); }

private:
    void Awake() override;
    void OnEnable() override;

    void ShowGuestButton();
    /// Logs in with the chosen account when no requests are pending any more.
    engine::Routine LogIn(bool isSecondTime);
    engine::Routine TryAgain();
    void OnLoginToPlatform(bool success);
    void StartTheGame();
    /// Closes the panel. Returns false if it is closing already.
    bool CloseOnce();

    engine::Ref<framework::VorlithButton> _appleIdButton;
    engine::Ref<framework::VorlithButton> _googlePlayButton;
    /// 0 for no button, 1 for a large one, 2 for a link.
    engine::Ref<framework::MultiSwitch> _guestButton;
    engine::Ref<framework::MultiSwitch> _loading;
    std::optional<LoginHelper> _loginHelper;
    /// The account with which the player is logging in. Cleared when the server has answered, or when the
    /// account is sent for the second time.
    game::PlatformIds _account;
    /// The panel can still be tapped while it is closing.
    bool _isClosing = false;
};

}  // namespace client
