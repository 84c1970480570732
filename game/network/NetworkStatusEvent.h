#pragma once

#include <string>

#include "framework/core/IEventData.h"

namespace game {

/// How the connection to the game server is doing.
struct NetworkStatusEvent final : framework::IEventData {
    enum class StatusType { Unknown = 0, Connected = 1, Error = 2, ServerDown = 3 };

    explicit NetworkStatusEvent(StatusType s) : status(s) {}
    std::string ToString() const override;

    const StatusType status;
};

}  // namespace game
