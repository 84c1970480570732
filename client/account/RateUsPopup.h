#pragma once

#include "client/core/GamePanel.h"
#include "client/rewards/ItemSlot.h"
#include "engine/canvas/InputField.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/VorlithButton.h"

namespace client {

/// Asks the player to rate the game, and rewards the rating with energy. After a good rating, the game's page
/// in the store opens. Otherwise the player can write to the game's makers.
class RateUsPopup final : public GamePanel {
public:
    enum class State { RateUs = 0, FeedbackForm = 1 };

    static void Describe(engine::Descriptor<RateUsPopup>& d);

    PanelType Type() const override { return PanelType::RateUsPopup; }

    void OnRateFourOrLessButtonPressed();
    void OnRateGreatButtonPressed();
    void OnSendFeedbackButtonPressed();
    void OnCloseButtonPressed();

    void OnAndroidBackButton() override { OnCloseButtonPressed(); }

private:
    void OnSetup(const framework::PanelConfig* config, int tabIndex) override;

    /// Sends the player's decision. Further calls do nothing, unless the request gets lost. Any response from
    /// the server closes the popup, even a refusal.
    void Rate(std::string_view email, std::string_view message, std::int32_t stars,
              std::function<void(bool)> onFinished);
    void AllowRating();
    void ClaimRewardAndClose();
    static void RemindAfter(std::int32_t minutes);

    engine::Ref<engine::InputField> _suggestionsInputField;
    engine::Ref<engine::InputField> _emailInputField;
    engine::Ref<framework::MultiSwitch> _panelSwitch;
    engine::Ref<framework::VorlithButton> _sendFeedbackButton;
    engine::Ref<ItemSlot> _reward;

    bool _isRated = false;
};

}  // namespace client
