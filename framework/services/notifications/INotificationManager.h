#pragma once

#include <cstdint>
#include <string>

#include "framework/services/notifications/NotificationData.h"

namespace framework {

/// Notifications as one kind of device knows them.
class INotificationManager {
public:
    virtual ~INotificationManager() = default;

    virtual void AskForToken() = 0;
    /// Empty as long as there is none.
    virtual std::string DeviceNotificationToken() const = 0;
    virtual void SetAppBadgeIcon(std::int32_t badgeNumber) = 0;
    virtual void SendNotification(const NotificationData& data) = 0;
    /// Those that are scheduled.
    virtual void CancelAll() = 0;
    /// Those that the player can see.
    virtual void CancelAllDeliveredNotifications() = 0;
    /// The one whose tap started the app; empty when it was started otherwise.
    virtual std::string GetAppStartedNotificationId() = 0;
};

}  // namespace framework
