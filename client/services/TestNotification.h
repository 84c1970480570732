#pragma once

#include <cstdint>

#include "framework/services/notifications/LocalNotification.h"

namespace client {

/// A notification that developers can show at any time.
class TestNotification final : public framework::LocalNotification {
public:
    static constexpr const char* TYPE = "local_test_notif";
    /// How many seconds after `Reschedule(TYPE)` the notification should appear. 0 for none.
    static inline std::int32_t DelaySeconds = 0;

    using LocalNotification::LocalNotification;

    std::string Type() const override { return TYPE; }
    bool InitiallyEnabled() const override { return true; }
    bool BadgeNumberIncrease() const override { return true; }
    void Refresh() override { Schedule(DelaySeconds); }
};

}  // namespace client
