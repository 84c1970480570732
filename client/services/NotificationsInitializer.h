#pragma once

#include <optional>

#include "client/services/NotificationStorage.h"
#include "framework/services/notifications/NotificationsInitializer.h"

namespace client {

/// What this game tells its players while they are away, and through which server it can reach them.
class NotificationsInitializer final : public framework::NotificationsInitializer,
                                       public framework::INotificationsDelegate {
public:
    static void Describe(engine::Descriptor<NotificationsInitializer>& d);

    void SendNotificationToken(const std::string& token, std::function<void(bool success)> onFinish) override;
    bool CanSendToken() override;
    std::vector<std::unique_ptr<framework::LocalNotification>> GetNotificationDefinitions(
        framework::INotificationScheduler& scheduler) override;

protected:
    framework::INotificationsDelegate& GetNotificationsDelegate() override { return *this; }
    framework::INotificationStorage* GetStorage() override;
    std::string Translate(const std::string& tag) override;

private:
    std::optional<NotificationStorage> _storage;
};

}  // namespace client
