#include "client/notices/ConfirmPanel.h"

#include "client/core/PanelsManager.h"

namespace client {

void ConfirmPanel::Describe(engine::Descriptor<ConfirmPanel>& d) {
    d.Base<GamePanel>();
    d.RequiredFields<&ConfirmPanel::_messageLabel, &ConfirmPanel::_answers>();
    d.Methods<&ConfirmPanel::Confirm, &ConfirmPanel::Decline>();
}

void ConfirmPanel::Show(ConfirmPanelConfig config) {
    PanelsManager::Show(PanelType::Confirm, std::move(config));
}

void ConfirmPanel::Setup(const ConfirmPanelConfig& config) {
    _onConfirm = config.onConfirm;
    _answers->SetState(config.isGoodbye);
    _messageLabel->Setup(config.translationTag, "");
    const std::vector<framework::FormatArgument> parameters(config.parameters.begin(),
                                                            config.parameters.end());
    _messageLabel->SetText(parameters);
}

void ConfirmPanel::Answer(bool isSure) {
    // Clear the callback, so that a second tap while the panel is closing does nothing.
    const auto onConfirm = std::exchange(_onConfirm, nullptr);
    // Close the panel before the callback, which may open another panel or ask the next question.
    ForceClose();
    if (onConfirm) onConfirm(isSure);
}

}  // namespace client
