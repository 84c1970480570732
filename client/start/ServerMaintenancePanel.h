#pragma once

#include "client/core/GamePanel.h"
#include "framework/ui/GenericTimerBehaviour.h"

namespace client {

/// Shown during maintenance, and while the server is down, which means that connecting fails with HTTP status
/// 502. Asks regularly whether the maintenance is over. If the server is down, restarts the game when the
/// countdown ends.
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
    /// Seconds since the last check.
    float _checkTimer = 0;
};

}  // namespace client
