/*
 * Keeps the list of scheduled notifications in the settings and mirrors it to the device.
 * Scheduling or cancelling edits the stored list and starts a short timer. When the timer ends, or
 * earlier if the app loses focus, pauses or quits, the list is cleaned, sorted, numbered and sent
 * to the device in place of what was there. No copy of the list is kept in memory: an operation
 * loads it, changes it and saves it.
 */
#include "framework/services/notifications/NotificationManager.h"

#include <algorithm>

#include "framework/core/FindService.h"
#include "framework/core/ICoroutineRunner.h"
#include "framework/core/ServiceLocator.h"

namespace framework {
namespace {

constexpr float DELAY_SECONDS = 1;
/// Notifications that are due sooner are dropped: they would reach players who have only just left.
constexpr std::int64_t SHORTEST_NOTICE_SECONDS = 3;

auto IsOfType(std::string_view type) {
    return [type](const NotificationData& notification) { return notification.type == type; };
}

}  // namespace

NotificationManager::NotificationManager(ServiceLocator& services,
                                         std::unique_ptr<INotificationManager> device,
                                         INotificationStorage* storage, TokenHandler::Sender sendToken,
                                         std::function<bool()> canSendToken)
    : _services(services),
      _logger(services.Logger().GetWrapper("NOTIFICATIONS")),
      _device(std::move(device)),
      _storage(storage),
      _tokenHandler(*_logger, *_device, storage, std::move(sendToken), std::move(canSendToken)),
      _appStartNotificationId(_device->GetAppStartedNotificationId()) {
    IApplicationController& application = services.ApplicationController();
    application.AddOnApplicationFocus(Bind<&NotificationManager::OnApplicationFocus>(this));
    application.AddOnApplicationPause(Bind<&NotificationManager::OnApplicationPause>(this));
    application.AddOnApplicationQuit(Bind<&NotificationManager::OnApplicationQuit>(this));
    services.AddService<INotificationScheduler>(this);
    _logger->Info("app started with notification: " + _appStartNotificationId);
}

NotificationManager::~NotificationManager() {
    // The timer's callback uses this object, so it must not outlive it.
    StopPendingReschedule();
    // Another scheduler may have been registered in the meantime, and that one must stay.
    if (FindService<INotificationScheduler>() == this) Services::Remove(typeid(INotificationScheduler));
}

void NotificationManager::Initialize(std::unique_ptr<INotificationImplementation> game) {
    _logger->Info("initializing with game notification implementation");
    _game = std::move(game);
}

void NotificationManager::Schedule(std::string_view type, std::int64_t delaySeconds) {
    // If local notifications are switched off, the stored list stays as it is, but the device is
    // still updated below.
    if (HasStorage() && _storage->UseLocalNotifications().Get()) {
        Notifications notifications = Load();
        // There is at most one entry per type, so scheduling again replaces the earlier one. If no
        // new entry follows, because the delay isn't positive or the type has no text, the call
        // amounts to a cancellation.
        std::erase_if(notifications, IsOfType(type));
        const OrderedMap<std::string, NotificationText> texts =
            _game ? _game->Messages() : OrderedMap<std::string, NotificationText>();
        const NotificationText* const text = texts.Find(type);
        // A text can only be found if `_game` is set, which `HasBadge` relies on. The extra second
        // makes up for the wait in `RescheduleAll`: at time 1000, a delay of 3 gives 1004, which
        // just passes the limit of 1001 + 3 when the timer ends on time.
        if (delaySeconds > 0 && text)
            notifications.push_back({.fireDate = TimeIn(delaySeconds + 1),
                                     .increaseBadge = HasBadge(type),
                                     .message = text->message,
                                     .title = text->title,
                                     .type = std::string(type)});
        Save(notifications);
    }
    RescheduleAll();
}

void NotificationManager::CancelScheduledNotification(std::string_view type) {
    if (HasStorage()) {
        Notifications notifications = Load();
        std::erase_if(notifications, IsOfType(type));
        Save(notifications);
    }
    RescheduleAll();
}

void NotificationManager::Reschedule(std::string_view type) {
    if (_game) _game->Reschedule(type);
}

bool NotificationManager::HasScheduledNotification(std::string_view type) const {
    if (!HasStorage()) return false;
    const Notifications notifications = Load();
    const auto found = std::ranges::find_if(notifications, IsOfType(type));
    // An entry stays in the list after it is due, until the next update removes it, so finding it
    // isn't enough. One that is due at this very second no longer counts.
    return found != notifications.end() && found->fireDate > TimeIn(0);
}

void NotificationManager::ForceScheduleDelayedNotifications() {
    // Does the waiting update now, so that a change made just before the player leaves still
    // reaches the device. Without a waiting update there is nothing to do.
    if (_pendingReschedule) RescheduleAllNotifications();
}

void NotificationManager::RescheduleAll() {
    // Restarting the wait merges changes that follow each other closely: three calls within half a
    // second lead to one update, a second after the last call.
    StopPendingReschedule();
    // Wait in real time, since the game's own time may be stopped.
    if (auto* const runner = FindService<ICoroutineRunner>())
        _pendingReschedule =
            runner->ScheduleWithSecondsRealtime([this] { RescheduleAllNotifications(); }, DELAY_SECONDS);
}

void NotificationManager::ScheduleTestNotification(const std::string& title, const std::string& message,
                                                   std::int64_t delaySeconds, std::int32_t badgeNumber) {
    // Goes straight to the device and isn't stored, so later updates don't send it again.
    _device->SendNotification(
        {.badgeNumber = badgeNumber, .fireDate = TimeIn(delaySeconds), .message = message, .title = title});
}

void NotificationManager::DisablePushNotifications(std::function<void(bool success)> onFinished) {
    _tokenHandler.SendEmptyToken(std::move(onFinished));
}

void NotificationManager::OnApplicationFocus(bool hasFocus) {
    // Runs both when focus is gained and when it is lost, so notifications already shown and the
    // number on the icon are cleared in either case.
    ClearShown();
    if (!hasFocus) ForceScheduleDelayedNotifications();
}

void NotificationManager::OnApplicationPause(bool isPaused) {
    ClearShown();
    if (isPaused) ForceScheduleDelayedNotifications();
}

void NotificationManager::OnApplicationQuit() {
    ClearShown();
    ForceScheduleDelayedNotifications();
}

void NotificationManager::ClearShown() {
    _logger->Info("Setting App icon Badge to: 0");
    _device->SetAppBadgeIcon(0);
    _logger->Info("cancel all delivered notifications");
    _device->CancelAllDeliveredNotifications();
}

void NotificationManager::RescheduleAllNotifications() {
    // This may have been called ahead of the timer, which would otherwise repeat the whole update.
    StopPendingReschedule();
    if (!HasStorage()) return;

    Notifications notifications = Load();
    // At time 1000, an entry due at 1002 is dropped and one due at 1003 is kept. Entries that are
    // already past go the same way.
    std::erase_if(notifications, [earliest = TimeIn(SHORTEST_NOTICE_SECONDS)](const NotificationData& one) {
        return one.fireDate < earliest;
    });
    // The badge numbers below must rise in the order in which the notifications appear. Entries
    // due at the same time keep their stored order.
    std::ranges::stable_sort(notifications, {}, &NotificationData::fireDate);
    std::int32_t badge = 0;
    // `increaseBadge` adds 1 or 0 to the running total: true, false, true gives the numbers 1, 1,
    // 2.
    for (NotificationData& notification : notifications)
        notification.badgeNumber = badge += notification.increaseBadge;
    Save(notifications);

    // Update the device even if no notifications are left: it may still have a cancelled one.
    _logger->Info("cancel all scheduled notifications");
    _device->CancelAll();
    // Entries that aren't sent here remain stored, so a later update can send them once both
    // settings are on, unless they have become due by then.
    if (_storage->AskedForNotifications().Get() && _storage->UseLocalNotifications().Get())
        Send(notifications);
}

void NotificationManager::StopPendingReschedule() {
    if (auto* const runner = FindService<ICoroutineRunner>()) runner->Stop(_pendingReschedule);
    _pendingReschedule = {};
}

void NotificationManager::Send(const Notifications& notifications) {
    for (const NotificationData& notification : notifications) {
        if (!IsEnabled(notification.type)) {
            _logger->Info("send notification skipped, notification disabled: " + notification.type);
            continue;
        }
        _logger->Info("send notification:\n" + notification.ToString());
        _device->SendNotification(notification);
    }
}

bool NotificationManager::IsEnabled(const std::string& type) const {
    const INotificationStorage::Types& enabled = _storage->EnabledNotificationTypes().Get();
    const bool* const isEnabled = enabled ? enabled->Find(type) : nullptr;
    return (isEnabled && *isEnabled) || (_game && _game->IsEnabledByDefault(type));
}

bool NotificationManager::HasBadge(std::string_view type) const {
    // Android counts the notifications itself.
    if (DeviceInfo::Platform == Platform::Android) return false;
    // `_game` must be set here. `Schedule` ensures this by looking for a text first.
    const std::vector<std::string> types = _game->TypesWithApplicationBadge();
    return std::ranges::find(types, type) != types.end();
}

std::chrono::sys_seconds NotificationManager::TimeIn(std::int64_t seconds) const {
    return std::chrono::sys_seconds(
        std::chrono::seconds(_services.UnixTimeProvider().GetUnixTimeSeconds() + seconds));
}

NotificationManager::Notifications NotificationManager::Load() const {
    Notifications notifications;
    // If nothing has been stored yet, the result is an empty list.
    if (const auto& stored = _storage->ScheduledNotifications().Get())
        for (const NotificationData::Record& record : *stored)
            notifications.push_back(NotificationData::Read(record));
    return notifications;
}

void NotificationManager::Save(const Notifications& notifications) {
    // Avoids writing the settings when nothing has changed. The comparison covers all fields, so a
    // new badge number alone is enough to save.
    if (notifications == Load()) return;
    std::vector<NotificationData::Record> records;
    for (const NotificationData& notification : notifications) records.push_back(notification.Write());
    _storage->ScheduledNotifications().Set(std::move(records));
}

// Must be checked before `Load`, `Save` or `IsEnabled`, which use `_storage` without a test of
// their own.
bool NotificationManager::HasStorage() const {
    if (!_storage) _logger->Error("storage is null");
    return _storage != nullptr;
}

}  // namespace framework
