#pragma once

#include <functional>

#include "client/core/GamePanel.h"

namespace client {

struct PrivacyPolicyPanelConfig {
    std::function<void()> onAccepted;
};

/// Asks the player to accept the privacy policy, once on each device.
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
