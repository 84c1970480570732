#pragma once

#include <cstdint>
#include <string>

namespace platform {

struct BusinessEvent {
    std::string currency;
    std::int64_t cents = 0;
    std::string itemType;
    std::string itemId;
    std::string cartType;
    std::string receipt;
    std::string signature;
};

/// Reports sales in the game to the analytics service. Available through `Engine::Find`. Use it on the main
/// thread.
class IGameAnalytics {
public:
    virtual ~IGameAnalytics() = default;

    virtual void Initialize() = 0;
    virtual void SendBusinessEvent(const BusinessEvent& event) = 0;
};

}  // namespace platform
