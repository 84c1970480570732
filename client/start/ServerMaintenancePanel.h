#pragma once

#include "client/core/GamePanel.h"
#include "framework/ui/GenericTimerBehaviour.h"

namespace client {

/// What the player sees while the server is closed. It looks again and again whether the game can go on.
class ServerMaintenancePanel final : public GamePanel {
public:
    static void Describe(engine::Descriptor<ServerMaintenancePanel>& d);

    PanelType Type() const override { return PanelType::ServerMaintenance; }

private:
    void OnSetup(const framework::PanelConfig* config, int tabIndex) override;
    void Update() override;

    static void RestartGame();

    engine::Ref<framework::GenericTimerBehaviour> _timer;
    int _maintenanceCheckDelaySeconds = 30;
    /// Seconds since the last look.
    float _checkTimer = 0;
};

}  // namespace client
