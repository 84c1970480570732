#pragma once

#include "client/core/GamePanel.h"
#include "client/core/PanelConfigs.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// Asks a question that is answered with yes or no. Going back counts as a no, so that the caller always gets
/// an answer.
class ConfirmPanel final : public PanelWith<ConfirmPanelConfig> {
public:
    static void Describe(engine::Descriptor<ConfirmPanel>& d);

    static void Show(ConfirmPanelConfig config);

    PanelType Type() const override { return PanelType::Confirm; }
    void OnAndroidBackButton() override { Decline(); }

    void Confirm() { Answer(true); }
    void Decline() { Answer(false); }

private:
    void Setup(const ConfirmPanelConfig& config) override;

    void Answer(bool isSure);

    engine::Ref<framework::TextSetter> _messageLabel;
    /// 1 if the question is whether to leave the game. The buttons are then Leave and Stay instead of Yes and
    /// No.
    engine::Ref<framework::MultiSwitch> _answers;
    std::function<void(bool)> _onConfirm;
};

}  // namespace client
