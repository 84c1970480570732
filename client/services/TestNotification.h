#pragma once

#include <cstdint>

#include "framework/services/notifications/LocalNotification.h"

namespace client {

/// Lets developers see a notification whenever they like.
class TestNotification final : public framework::LocalNotification {
public:
    static constexpr const char* TYPE = "local_test_notif";
    /// 0 for none. Counts from the next `Reschedule(TYPE)` on.
    static inline std::int32_t DelaySeconds = 0;

    using LocalNotification::LocalNotification;

    std::string Type() const override { return TYPE; }
    bool InitiallyEnabled() const override { return true; }
    bool BadgeNumberIncrease() const override { return true; }
    void Refresh() override { Schedule(DelaySeconds); }
};

}  // namespace client
