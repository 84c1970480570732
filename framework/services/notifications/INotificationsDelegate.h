#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "framework/services/notifications/LocalNotification.h"

namespace framework {

/// What notifications need from the game.
class INotificationsDelegate {
public:
    virtual ~INotificationsDelegate() = default;

    virtual void SendNotificationToken(const std::string& token,
                                       std::function<void(bool success)> onFinish) = 0;
    /// Whether the server knows whose device this is.
    virtual bool CanSendToken() = 0;
    virtual std::vector<std::unique_ptr<LocalNotification>> GetNotificationDefinitions(
        INotificationScheduler& scheduler) = 0;
};

}  // namespace framework
