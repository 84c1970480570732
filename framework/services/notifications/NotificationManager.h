/*
 * Declares the scheduler through which notification types plan themselves, together with the
 * application events that push waiting changes to the device. The public calls change the stored
 * list and leave the device to a delayed update, which the private methods carry out. The object
 * also owns the device access and the handler for push tokens, and it is registered as a service
 * while it lives.
 */
#pragma once

#include <memory>
#include <vector>

#include "engine/core/Routine.h"
#include "framework/core/ILogger.h"
#include "framework/core/WeakTarget.h"
#include "framework/services/notifications/INotificationImplementation.h"
#include "framework/services/notifications/INotificationScheduler.h"
#include "framework/services/notifications/TokenHandler.h"

namespace framework {

class ServiceLocator;

/// Stores the scheduled notifications in the player's settings, and sends all enabled ones to the device
/// again after each change.
class NotificationManager final : public INotificationScheduler, public WeakTarget {
public:
    /// If `storage` is null, nothing is scheduled.
    NotificationManager(ServiceLocator& services, std::unique_ptr<INotificationManager> device,
                        INotificationStorage* storage, TokenHandler::Sender sendToken,
                        std::function<bool()> canSendToken);
    ~NotificationManager() override;

    /// Sets the game's notification types. Before this, nothing can be scheduled.
    void Initialize(std::unique_ptr<INotificationImplementation> game);
    // The type needs its namespace here and below, because inside this class the plain name means
    // this method.
    framework::TokenHandler& TokenHandler() { return _tokenHandler; }

    const std::string& AppStartNotificationId() const override { return _appStartNotificationId; }
    void Schedule(std::string_view type, std::int64_t delaySeconds) override;
    void CancelScheduledNotification(std::string_view type) override;
    void Reschedule(std::string_view type) override;
    bool HasScheduledNotification(std::string_view type) const override;
    void ForceScheduleDelayedNotifications() override;
    // Doesn't update the device at once but starts the wait anew.
    // `ForceScheduleDelayedNotifications` ends the wait early.
    void RescheduleAll() override;
    void ScheduleTestNotification(const std::string& title, const std::string& message,
                                  std::int64_t delaySeconds, std::int32_t badgeNumber) override;
    void DisablePushNotifications(std::function<void(bool success)> onFinished) override;

private:
    using Notifications = std::vector<NotificationData>;

    void OnApplicationFocus(bool hasFocus);
    void OnApplicationPause(bool isPaused);
    void OnApplicationQuit();
    void ClearShown();

    void RescheduleAllNotifications();
    void StopPendingReschedule();
    void Send(const Notifications& notifications);
    bool IsEnabled(const std::string& type) const;
    bool HasBadge(std::string_view type) const;

    std::chrono::sys_seconds TimeIn(std::int64_t seconds) const;
    Notifications Load() const;
    void Save(const Notifications& notifications);
    bool HasStorage() const;

    ServiceLocator& _services;
    const std::unique_ptr<ILogger> _logger;
    const std::unique_ptr<INotificationManager> _device;
    // Not owned, and may be null. It must outlive this object, and the token handler uses it too.
    INotificationStorage* const _storage;
    // Holds references to `*_logger` and `*_device`, so it must be declared after them: it is then
    // created after them and destroyed before them.
    framework::TokenHandler _tokenHandler;
    // Null until `Initialize`. Until then no type has a text, so `Schedule` stores no new entry.
    std::unique_ptr<INotificationImplementation> _game;
    const std::string _appStartNotificationId;
    // Set while an update is waiting, and reset when the update runs or is stopped.
    engine::RoutineHandle _pendingReschedule;
};

}  // namespace framework
