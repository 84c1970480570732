#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "framework/core/ICustomService.h"

namespace framework {

/// The notifications that this device shows at set times, one of each type. What changes reaches the device
/// a second later, and at once when the player leaves the game.
class INotificationScheduler : public ICustomService {
public:
    /// The one whose tap started the app; empty when it was started otherwise.
    virtual const std::string& AppStartNotificationId() const = 0;

    /// In place of an earlier one of this type. Without a delay that one is only cancelled.
    virtual void Schedule(std::string_view type, std::int64_t delaySeconds) = 0;
    virtual void CancelScheduledNotification(std::string_view type) = 0;
    /// Lets the game decide anew about this type.
    virtual void Reschedule(std::string_view type) = 0;
    virtual bool HasScheduledNotification(std::string_view type) const = 0;

    /// Doesn't wait for the second to pass. Nothing without changes.
    virtual void ForceScheduleDelayedNotifications() = 0;
    virtual void RescheduleAll() = 0;

    /// Goes straight to the device, which forgets it with the next change.
    virtual void ScheduleTestNotification(const std::string& title, const std::string& message,
                                          std::int64_t delaySeconds, std::int32_t badgeNumber) = 0;
    /// Lets the server forget how to reach this device.
    virtual void DisablePushNotifications(std::function<void(bool success)> onFinished) = 0;
};

}  // namespace framework
