#pragma once

#include <functional>

#include "client/core/GamePanel.h"

namespace client {

struct PrivacyPolicyPanelConfig {
    std::function<void()> onAccepted;
};

/// Asks the player, once on each device, to agree to how the game treats their data.
class PrivacyPolicyPanel final : public PanelWith<PrivacyPolicyPanelConfig> {
public:
    static void Describe(engine::Descriptor<PrivacyPolicyPanel>& d);

    PanelType Type() const override { return PanelType::PrivacyPolicy; }

    void Accepted();

private:
    void Setup(const PrivacyPolicyPanelConfig& config) override { _onAccepted = config.onAccepted; }

    std::function<void()> _onAccepted;
};

}  // namespace client
