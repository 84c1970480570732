#pragma once

#include <cstdint>
#include <optional>

#include "framework/core/ICustomService.h"

namespace game {

class NetworkMessage;

/// Analytics values that are sent along with the next request. Each is sent only once.
class AnalyticsParameters : public framework::ICustomService {
public:
    void AddToMessage(NetworkMessage& message);

    /// How long the first loading screen took, in milliseconds.
    std::optional<std::int64_t> startDuration;
};

}  // namespace game
