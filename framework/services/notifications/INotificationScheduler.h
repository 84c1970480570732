#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "framework/core/ICustomService.h"

namespace framework {

/// Schedules notifications on this device, at most one of each type. Changes are sent to the device together,
/// one second after the last of them, or at once if the player leaves the game.
class INotificationScheduler : public ICustomService {
public:
    /// Identifies the notification that the player tapped to start the app; on Android, this is its title.
    /// Empty if the app was started in another way.
    virtual const std::string& AppStartNotificationId() const = 0;

    /// Replaces any notification of this type that is already scheduled. With a delay of 0 or less it only
    /// cancels that one.
    virtual void Schedule(std::string_view type, std::int64_t delaySeconds) = 0;
    virtual void CancelScheduledNotification(std::string_view type) = 0;
    /// Lets the game decide again whether and when to show this type.
    virtual void Reschedule(std::string_view type) = 0;
    virtual bool HasScheduledNotification(std::string_view type) const = 0;

    /// Sends any pending changes to the device without waiting for the second to pass.
    virtual void ForceScheduleDelayedNotifications() = 0;
    virtual void RescheduleAll() = 0;

    /// Schedules a notification directly on the device, without storing it. `Schedule`,
    /// `CancelScheduledNotification` and `RescheduleAll` remove it.
    virtual void ScheduleTestNotification(const std::string& title, const std::string& message,
                                          std::int64_t delaySeconds, std::int32_t badgeNumber) = 0;
    /// Sends an empty push token to the server, which then can't reach this device until it receives a token
    /// again, as after each login.
    virtual void DisablePushNotifications(std::function<void(bool success)> onFinished) = 0;
};

}  // namespace framework
