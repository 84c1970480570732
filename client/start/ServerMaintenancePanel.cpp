#include "client/start/ServerMaintenancePanel.h"

#include "client/core/GameServices.h"
#include "engine/core/Engine.h"
#include "game/actions/Gameplay.h"
#include "game/model/ControlNodes.h"

namespace client {

using game::model::Root;

void ServerMaintenancePanel::Describe(engine::Descriptor<ServerMaintenancePanel>& d) {
    d.Base<GamePanel>();
    d.RequiredFields<&ServerMaintenancePanel::_timer>();
    d.Fields<&ServerMaintenancePanel::_maintenanceCheckDelaySeconds>();
}

void ServerMaintenancePanel::OnSetup(const framework::PanelConfig* /*config*/, int /*tabIndex*/) {
    const auto* const maintenance = GameServices::Data(&Root::maintenanceOn);
    if (!maintenance || maintenance->EndTimestamp() == 0) return _timer->StopAndHideTimer();
    // The end is given in the device's time, which may differ from the server's.
    _timer->SetTimer(game::model::ServerTimestamp::GetLocalTimestamp, maintenance->EndTimestamp(),
                     RestartGame);
}

void ServerMaintenancePanel::Update() {
    _checkTimer += GetEngine().GetClock().RealDelta();
    if (_checkTimer < static_cast<float>(_maintenanceCheckDelaySeconds)) return;
    _checkTimer = 0;
    if (auto* const game = GameServices::Gameplay()) game->serverActions.CheckForMaintenance();
}

void ServerMaintenancePanel::RestartGame() {
    auto* const maintenance = GameServices::Writable(&Root::maintenanceOn);
    // A maintenance that the server has announced ends when the server says so.
    if (!maintenance || !maintenance->isServerDown) return;
    maintenance->Clear();
    if (auto* const game = GameServices::Gameplay()) game->gameActions.Restart();
}

}  // namespace client
