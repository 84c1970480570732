/*
 * Turns two server nodes, the required version and maintenance, into `GameStateEventData` events
 * that carry the matching `GameState`. The constructor subscribes to both nodes, and each handler
 * raises one event.
 */
#include "game/rules/GameStateChanges.h"

#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"
#include "game/model/ControlNodes.h"
#include "game/model/Events.h"

namespace game {

using model::GameState;
using model::GameStateEventData;

GameStateChanges::GameStateChanges(std::function<void()> onUpdateRequired)
    : _onUpdateRequired(std::move(onUpdateRequired)) {
    // Without initialized services there is no events hub, so the object then stays idle.
    if (!framework::Services::Initialized()) return;
    framework::EventsHub& eventsHub = framework::Services::Core()->EventsHub();
    eventsHub.Subscribe<model::VersionRequired>(this);
    eventsHub.Subscribe<model::MaintenanceOn>(this);
}

void GameStateChanges::OnEvent(const model::VersionRequired& version) {
    // Runs before the event is raised, so that listeners react when the callback has already done
    // its work.
    if (_onUpdateRequired) _onUpdateRequired();
    model::RaiseEvent<GameStateEventData>(GameState::UpdateRequired, version.Value());
}

void GameStateChanges::OnEvent(const model::MaintenanceOn&) {
    model::RaiseEvent<GameStateEventData>(GameState::Maintenance);
}

}  // namespace game
