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

/// Counts what is sold in the game. Found through the engine; for the main thread.
class IGameAnalytics {
public:
    virtual ~IGameAnalytics() = default;

    virtual void Initialize() = 0;
    virtual void SendBusinessEvent(const BusinessEvent& event) = 0;
};

}  // namespace platform
