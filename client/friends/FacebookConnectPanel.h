#pragma once

#include <optional>

#include "client/core/GamePanel.h"
#include "client/rewards/SkinSlot.h"
#include "client/services/LoginHelper.h"
#include "framework/core/Listens.h"
#include "game/model/Player.h"

namespace client {

/// Links the player's account with Facebook, and shows the items for the hero that the player gets as a
/// reward.
class FacebookConnectPanel final : public GamePanel, public framework::Listens<game::model::Player> {
public:
    static void Describe(engine::Descriptor<FacebookConnectPanel>& d);

    PanelType Type() const override { return PanelType::FacebookConnectPanel; }

    void OnClickConnect();

    void OnEvent(const game::model::Player&) override;

private:
    void Awake() override;
    void OnEnable() override;
    void OnDisable() override { StopListening(this); }

    void ShowReward() const;
    void Link(const std::string& facebookId, const std::string& token);
    void ConfirmTakeover(std::function<void(bool)> confirm);
    /// Opens the friends panel in place of this one if the accounts are linked.
    void CheckConnection();

    engine::Ref<framework::MultiSwitch> _loading;
    engine::Ref<SkinSlot> _skin;
    engine::Ref<SkinSlot> _skin2;
    std::optional<LoginHelper> _loginHelper;
};

}  // namespace client
