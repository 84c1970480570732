#pragma once

#include "client/core/GamePanel.h"
#include "client/core/HeldValues.h"
#include "engine/canvas/InputField.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

/// Lets players enter the code of the friend who brought them into the game, and shows the reward for it.
class FriendCodePanel final : public GamePanel {
public:
    static void Describe(engine::Descriptor<FriendCodePanel>& d);

    PanelType Type() const override { return PanelType::FriendCode; }

    void Send();
    void Paste();
    void OnCodeChanged();

private:
    void OnEnable() override;
    void OnDisable() override;

    /// Returns the entered code, without the spaces that keyboards add around it.
    std::string_view Code() const;
    bool HasCode() const;
    void UpdateSendButton();
    void OnAnswer(bool isOk);
    engine::Routine Celebrate();

    engine::Ref<engine::InputField> _input;
    int _minChars = 0;
    int _maxChars = 0;
    engine::Ref<framework::MultiSwitch> _sendingSwitch;
    engine::Ref<framework::MultiSwitch> _claimedSwitch;
    engine::Ref<engine::Node> _rewardOrigin;

    HeldValues _reward;
};

}  // namespace client
