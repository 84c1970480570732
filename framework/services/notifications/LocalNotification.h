#pragma once

#include <cstdint>
#include <string>

#include "framework/services/notifications/INotificationScheduler.h"

namespace framework {

/// A type of notification. It decides when the player should get one.
class LocalNotification {
public:
    explicit LocalNotification(INotificationScheduler& scheduler) : _scheduler(scheduler) {}
    virtual ~LocalNotification() = default;
    LocalNotification(const LocalNotification&) = delete;
    LocalNotification& operator=(const LocalNotification&) = delete;

    virtual std::string Type() const = 0;
    virtual bool InitiallyEnabled() const = 0;
    /// Whether the notification is counted in the number on the app's icon. Not used on Android, where the
    /// device itself counts the notifications.
    virtual bool BadgeNumberIncrease() const = 0;
    /// Schedules or cancels the notification, depending on the current state of the game.
    virtual void Refresh() = 0;

    std::string TitleTag() const;
    std::string MessageTag() const;

protected:
    void Schedule(std::int64_t delaySeconds) { _scheduler.Schedule(Type(), delaySeconds); }
    void Cancel() { _scheduler.CancelScheduledNotification(Type()); }

private:
    INotificationScheduler& _scheduler;
};

}  // namespace framework
