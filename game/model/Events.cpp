/*
 * Writes a state event as text, adding the error only if it is present and not empty, and hands
 * raised events to the services' hub.
 */
#include "game/model/Events.h"

#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"

namespace game::model {

std::string GameStateEventData::ToString() const {
    std::string text = "State: " + std::string(engine::EnumName(state));
    if (error && !error->empty()) text += " Error: " + *error;
    return text;
}

void RaiseEvent(std::shared_ptr<const framework::IEventData> event) {
    if (framework::Services::Initialized()) framework::Services::Core()->EventsHub().Rise(std::move(event));
}

}  // namespace game::model
