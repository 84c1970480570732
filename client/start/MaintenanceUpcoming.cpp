#include "client/start/MaintenanceUpcoming.h"

#include "client/core/GameServices.h"
#include "framework/core/Bind.h"
#include "game/actions/Gameplay.h"
#include "game/model/ControlNodes.h"

namespace client {

void MaintenanceUpcoming::Describe(engine::Descriptor<MaintenanceUpcoming>& d) {
    d.RequiredFields<&MaintenanceUpcoming::_switch, &MaintenanceUpcoming::_timer>();
}

void MaintenanceUpcoming::Refresh() {
    const auto* const start = GameServices::Data(&game::model::Root::maintenanceUpcoming);
    if (!start || GameServices::GetCurrentTimestamp() > start->Value()) return;
    _switch->SetState(1);
    _timer->SetTimer(GameServices::GetCurrentTimestamp, start->Value() + 1,
                     framework::Bind<&MaintenanceUpcoming::OnStarted>(this));
}

void MaintenanceUpcoming::OnStarted() {
    _switch->SetState(0);
    if (auto* const game = GameServices::Gameplay()) game->serverActions.CheckForMaintenance();
}

}  // namespace client
