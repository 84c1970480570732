/*
 * Passes notifications on to the device and keeps the latest push token. The constructor registers
 * the channel that SendNotification later refers to by its ID, and has the token callback set up
 * once Firebase is initialized. Without a device, the calls that need one do nothing or return an
 * empty string.
 */
#include "framework/services/notifications/AndroidNotificationService.h"

#include "framework/core/KnownSecrets.h"
#include "framework/core/Logger.h"
#include "framework/core/Services.h"
#include "framework/services/push/FirebaseCore.h"
#include "platform/notifications/INotifications.h"

namespace framework {

AndroidNotificationService::AndroidNotificationService(FirebaseCore* push, platform::INotifications* device,
                                                       const NotificationsSettings& settings)
    : _device(device), _settings(settings) {
    // Captures the shared token rather than `this`, because initialization may finish after this
    // service has been destroyed. `push` is captured as a plain pointer.
    if (push) push->ExecuteWhenInitialized([push, token = _token] { ReceiveTokens(*push, token); });
    if (device) RegisterChannel();
}

void AndroidNotificationService::SendNotification(const NotificationData& data) {
    if (!_device) return;
    _device->Schedule({.title = data.title,
                       .text = data.message,
                       .smallIcon = _settings.androidSmallIcon,
                       .largeIcon = _settings.androidLargeIcon,
                       .time = data.fireDate},
                      _settings.androidChannelId);
}

void AndroidNotificationService::CancelAll() {
    if (_device) _device->CancelScheduled();
}

void AndroidNotificationService::CancelAllDeliveredNotifications() {
    if (_device) _device->CancelShown();
}

std::string AndroidNotificationService::GetAppStartedNotificationId() {
    return _device ? _device->TakeLaunchTitle().value_or("") : "";
}

void AndroidNotificationService::ReceiveTokens(FirebaseCore& push, std::shared_ptr<std::string> token) {
    // The callback is set before registration is enabled, so that a token that arrives at once
    // isn't missed.
    push.SetOnTokenReceived([token = std::move(token)](const std::string& received) {
        // Added before the token is stored, and so before DeviceNotificationToken can return it.
        // The log below only mentions that a token has arrived.
        KnownSecrets::Add(received);
        *token = received;
        if (Logger* const logger = Services::Log()) logger->Info("Received a notification token");
    });
    push.EnableTokenRegistration();
}

// Uses `_device` unchecked, so it may only be called if there is a device.
void AndroidNotificationService::RegisterChannel() {
    _device->RegisterChannel({.id = _settings.androidChannelId,
                              .name = _settings.androidChannelName,
                              .description = _settings.androidChannelDescription,
                              .importance = _settings.androidChannelImportance,
                              .canShowBadge = _settings.androidChannelCanShowBadge});
}

}  // namespace framework
