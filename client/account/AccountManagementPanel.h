#pragma once

#include "client/core/GamePanel.h"
#include "client/services/LoginHelper.h"
#include "framework/core/Listens.h"
#include "game/model/ControlNodes.h"
#include "game/model/Player.h"

namespace game {
struct PlatformIds;
}

namespace client {

/// Links the player to accounts with outside services, such as Facebook, so that they can continue on another
/// device. Also logs the player out.
class AccountManagementPanel final
    : public GamePanel,
      public framework::Listens<game::model::Player, game::model::StaticGameSettings> {
public:
    static void Describe(engine::Descriptor<AccountManagementPanel>& d);

    PanelType Type() const override { return PanelType::AccountManagement; }

    /// Links the player to their account on the device's platform, such as Google Play.
    void ConnectToSocial();
    void ConnectToFacebook();
    void LogOut();

    void OnEvent(const game::model::Player&) override { ShowAccounts(); }
    void OnEvent(const game::model::StaticGameSettings&) override { ShowAccounts(); }

private:
    void Awake() override;
    void OnEnable() override;
    void OnDisable() override { StopListening(this); }

    void ShowAccounts();
    void Link(const game::PlatformIds& ids);
    /// Asks whether to link an account that already belongs to another player.
    void ConfirmTakeover(std::function<void(bool)> confirm);

    engine::Ref<framework::MultiSwitch> _socialConnected;
    engine::Ref<framework::MultiSwitch> _facebookConnected;
    engine::Ref<framework::MultiSwitch> _mobilePlatform;
    engine::Ref<framework::MultiSwitch> _logOut;
    engine::Ref<framework::MultiSwitch> _loading;
    std::optional<LoginHelper> _loginHelper;
};

}  // namespace client
