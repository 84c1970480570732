#pragma once

#include <cstdint>
#include <string>

#include "framework/services/notifications/NotificationData.h"

namespace framework {

/// The notifications of a platform, such as Android.
class INotificationManager {
public:
    virtual ~INotificationManager() = default;

    virtual void AskForToken() = 0;
    /// Empty until the device has a token.
    virtual std::string DeviceNotificationToken() const = 0;
    virtual void SetAppBadgeIcon(std::int32_t badgeNumber) = 0;
    /// Schedules the notification for its `fireDate`.
    virtual void SendNotification(const NotificationData& data) = 0;
    /// Cancels all scheduled notifications.
    virtual void CancelAll() = 0;
    /// Removes all notifications that the player can see.
    virtual void CancelAllDeliveredNotifications() = 0;
    /// Identifies the notification that the player tapped to start the app. On Android this is its title, and
    /// only the first call returns it. Empty if the app was started in another way.
    virtual std::string GetAppStartedNotificationId() = 0;
};

}  // namespace framework
