#pragma once

#include <optional>

#include "client/core/GamePanel.h"
#include "client/rewards/SkinSlot.h"
#include "client/services/LoginHelper.h"

namespace client {

/// Links the player's account with the one on Facebook, and shows what that brings.
class FacebookConnectPanel final : public GamePanel {
public:
    static void Describe(engine::Descriptor<FacebookConnectPanel>& d);

    PanelType Type() const override { return PanelType::FacebookConnectPanel; }

    void OnClickConnect();

private:
    void Awake() override;
    void OnEnable() override;

    void ShowReward() const;
    void Link(const std::string& facebookId, const std::string& token);
    void AskWhoGoesOn(std::function<void(bool)> confirm);
    /// On to the friends once all is linked.
    void CheckConnection();

    engine::Ref<framework::MultiSwitch> _loading;
    engine::Ref<SkinSlot> _skin;
    engine::Ref<SkinSlot> _skin2;
    std::optional<LoginHelper> _loginHelper;
};

}  // namespace client
