#pragma once

#include <string>

#include "framework/core/IEventData.h"

namespace game {

/// Reports the state of the connection to the game server.
struct NetworkStatusEvent final : framework::IEventData {
    enum class StatusType { Unknown = 0, Connected = 1, Error = 2, ServerDown = 3 };

    explicit NetworkStatusEvent(StatusType s) : status(s) {}
    std::string ToString() const override;

    const StatusType status;
};

}  // namespace game
