#pragma once

#include <memory>

#include "framework/services/notifications/INotificationManager.h"
#include "framework/services/notifications/NotificationsSettings.h"

namespace platform {
class INotifications;
}

namespace framework {

class FirebaseCore;

/// All notifications go through one channel; the number on the app's icon is the device's own business.
class AndroidNotificationService final : public INotificationManager {
public:
    /// Without `push` there is never a token, without `device` nothing is shown.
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
    /// Shared with who waits for the next one, perhaps longer than this lives.
    const std::shared_ptr<std::string> _token = std::make_shared<std::string>();
};

}  // namespace framework
