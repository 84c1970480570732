#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "framework/services/notifications/LocalNotification.h"

namespace framework {

/// Connects notifications to the game, which defines their types and sends the push token to its server.
class INotificationsDelegate {
public:
    virtual ~INotificationsDelegate() = default;

    virtual void SendNotificationToken(const std::string& token,
                                       std::function<void(bool success)> onFinish) = 0;
    /// Whether a player is logged in, so that the server knows whose device this is.
    virtual bool CanSendToken() = 0;
    virtual std::vector<std::unique_ptr<LocalNotification>> GetNotificationDefinitions(
        INotificationScheduler& scheduler) = 0;
};

}  // namespace framework
