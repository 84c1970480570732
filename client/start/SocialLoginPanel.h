#pragma once

#include <optional>

#include "client/core/GamePanel.h"
#include "client/services/LoginHelper.h"
#include "framework/ui/VorlithButton.h"

namespace client {

/// Lets the player of a device without a login choose how to come in: with an account from elsewhere, or as a
/// guest where the server offers that.
class SocialLoginPanel final : public GamePanel {
public:
    static void Describe(engine::Descriptor<SocialLoginPanel>& d);

    PanelType Type() const override { return PanelType::SocialLogin; }

    void FacebookLogin();
    void MobilePlatformLogin();
    void PlayAsGuest();

private:
    void Awake() override;
    void OnEnable() override;

    void OnLoginToPlatform(bool success);
    void StartTheGame();

    engine::Ref<framework::VorlithButton> _appleIdButton;
    engine::Ref<framework::VorlithButton> _googlePlayButton;
    /// The looks above 0 are the server's choice.
    engine::Ref<framework::MultiSwitch> _guestButton;
    engine::Ref<framework::MultiSwitch> _loading;
    std::optional<LoginHelper> _loginHelper;
    /// On its way out the panel can still be touched.
    bool _hasChosen = false;
};

}  // namespace client
