/*
 * Moves the start duration into an outgoing message and empties it, so that later messages omit
 * it.
 */
#include "game/network/AnalyticsParameters.h"

#include <utility>

#include "game/network/NetworkMessage.h"

namespace game {

void AnalyticsParameters::AddToMessage(NetworkMessage& message) {
    if (const auto duration = std::exchange(startDuration, std::nullopt))
        message.Add("launch_time", *duration);
}

}  // namespace game
