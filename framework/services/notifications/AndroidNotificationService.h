#pragma once

#include <memory>

#include "framework/services/notifications/INotificationManager.h"
#include "framework/services/notifications/NotificationsSettings.h"

namespace platform {
class INotifications;
}

namespace framework {

class FirebaseCore;

/// Shows notifications on Android, all in one channel. The device itself counts the number on the app's icon.
class AndroidNotificationService final : public INotificationManager {
public:
    /// If `push` is null, there is never a token. If `device` is null, no notifications are shown.
    AndroidNotificationService(FirebaseCore* push, platform::INotifications* device,
                               const NotificationsSettings& settings);

    void AskForToken() override {}
    std::string DeviceNotificationToken() const override { return *_token; }
    void SetAppBadgeIcon(std::int32_t) override {}
    void SendNotification(const NotificationData& data) override;
    void CancelAll() override;
    void CancelAllDeliveredNotifications() override;
    std::string GetAppStartedNotificationId() override;

private:
    static void ReceiveTokens(FirebaseCore& push, std::shared_ptr<std::string> token);
    void RegisterChannel();

    platform::INotifications* const _device;
    const NotificationsSettings _settings;
    /// Shared with the callback for new tokens, which may outlive this service.
    const std::shared_ptr<std::string> _token = std::make_shared<std::string>();
};

}  // namespace framework
