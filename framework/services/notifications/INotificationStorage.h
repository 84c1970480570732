/*
 * Gives access to the notification data that outlives a run, as settings that callers read and
 * change in place. The optional types can tell "nothing stored" from an empty list or map.
 */
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "framework/localdata/LocalDataSetting.h"
#include "framework/services/notifications/NotificationData.h"

namespace framework {

/// The notifications and their settings that are kept between runs.
class INotificationStorage {
public:
    using Notifications = std::optional<std::vector<NotificationData::Record>>;
    using Types = std::optional<OrderedMap<std::string, bool>>;

    virtual ~INotificationStorage() = default;

    // Returned by reference, so the implementation must keep each setting alive while callers use
    // it.
    virtual LocalDataSetting<bool>& AskedForNotifications() = 0;
    virtual LocalDataSetting<Notifications>& ScheduledNotifications() = 0;
    virtual LocalDataSetting<bool>& UseLocalNotifications() = 0;
    virtual LocalDataSetting<Types>& EnabledNotificationTypes() = 0;
};

}  // namespace framework
