#include "client/start/MaintenanceUpcoming.h"

#include <utility>

#include "client/core/GameServices.h"
#include "framework/core/Bind.h"
#include "game/actions/Gameplay.h"
#include "game/model/ControlNodes.h"

namespace client {
namespace {

/// Returns 0 if no maintenance has been announced.
std::int64_t AnnouncedStart() {
    const auto* const start = GameServices::Data(&game::model::Root::maintenanceUpcoming);
    return start ? start->Value() : 0;
}

}  // namespace

void MaintenanceUpcoming::Describe(engine::Descriptor<MaintenanceUpcoming>& d) {
    d.RequiredFields<&MaintenanceUpcoming::_switch, &MaintenanceUpcoming::_timer>();
}

void MaintenanceUpcoming::Refresh() {
    const std::int64_t start = AnnouncedStart();
    const bool isAhead = GameServices::GetCurrentTimestamp() <= start;
    if (std::exchange(_start, start) == start) {
        // The countdown also continues while it is hidden. But if it is shown again just after its end, the
        // timer stops without calling back.
        if (isAhead || _switch->State() != 1) return;
        _timer->StopAndHideTimer();
        return OnStarted();
    }
    _switch->SetState(isAhead);
    if (!isAhead) return _timer->StopAndHideTimer();
    _timer->SetTimer(GameServices::GetCurrentTimestamp, start + 1,
                     framework::Bind<&MaintenanceUpcoming::OnStarted>(this));
}

void MaintenanceUpcoming::OnStarted() {
    // The maintenance may have been postponed or called off while the countdown was hidden.
    if (_start != AnnouncedStart()) return Refresh();
    _switch->SetState(0);
    // If the maintenance hasn't begun yet, this check restarts the game, and a tutorial would lose the
    // player's progress.
    if (GameServices::IsAnyTutorialActive()) return;
    if (auto* const game = GameServices::Gameplay()) game->serverActions.CheckForMaintenance();
}

}  // namespace client
