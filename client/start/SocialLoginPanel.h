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

/// Lets the player of a device without a login choose how to come in: with an account from elsewhere, or as a
/// guest where the server offers that.
///
/// The sign-in's own window sends the game to sleep, and it comes back with a new start. So the panel goes on
/// with a chosen account when it opens anew. Who has a login that the server refuses comes home without the
/// panel as soon as the server takes it again.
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
    /// The account's player, whose login may come apart from the answer.
    void OnEvent(const game::model::Login&) override;
    void OnEvent(const game::model::StaticGameSettings&) override { ShowGuestButton(); }

private:
    void Awake() override;
    void OnEnable() override;

    void ShowGuestButton();
    /// With the chosen account, once no former login is under way any more.
    engine::Routine LogIn(bool isSecondTime);
    engine::Routine TryAgain();
    void OnLoginToPlatform(bool success);
    void StartTheGame();
    /// False when the panel is on its way out already.
    bool Leave();

    engine::Ref<framework::VorlithButton> _appleIdButton;
    engine::Ref<framework::VorlithButton> _googlePlayButton;
    /// The looks above 0 are the server's choice.
    engine::Ref<framework::MultiSwitch> _guestButton;
    engine::Ref<framework::MultiSwitch> _loading;
    std::optional<LoginHelper> _loginHelper;
    /// The one with which the player logs in, until the server has answered or it was sent a second time.
    game::PlatformIds _account;
    /// On its way out the panel can still be touched.
    bool _hasChosen = false;
};

}  // namespace client
