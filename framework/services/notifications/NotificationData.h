#pragma once

#include <chrono>
#include <cstdint>
#include <string>

#include "framework/core/Json.h"
#include "framework/core/OrderedMap.h"

namespace framework {

/// A scheduled notification.
struct NotificationData {
    /// The format in which the settings store a notification.
    using Record = OrderedMap<std::string, Json>;

    static NotificationData Read(const Record& record);
    Record Write() const;
    std::string ToString() const;

    bool operator==(const NotificationData&) const = default;

    std::int32_t badgeNumber = 0;
    std::chrono::sys_seconds fireDate;
    bool increaseBadge = false;
    std::string message;
    std::string title;
    std::string type;
};

}  // namespace framework
