#pragma once

#include <cstdint>
#include <optional>

#include "framework/core/ICustomService.h"

namespace game {

class NetworkMessage;

/// What the next request tells the server along the way, once each time it is set.
class AnalyticsParameters : public framework::ICustomService {
public:
    void AddToMessage(NetworkMessage& message);

    /// How long the start took, in milliseconds.
    std::optional<std::int64_t> startDuration;
};

}  // namespace game
