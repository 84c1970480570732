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

    /// The loading time when the app was started, in milliseconds.
    std::optional<std::int64_t> startDuration;
};

}  // namespace game
