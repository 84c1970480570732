#pragma once

#include <optional>

#include "client/services/NotificationStorage.h"
#include "framework/core/Listens.h"
#include "framework/services/notifications/NotificationsInitializer.h"
#include "game/model/Events.h"

namespace client {

/// Defines the notifications of this game, and registers the device with the game's server, so that the
/// server can send others.
class NotificationsInitializer final : public framework::NotificationsInitializer,
                                       public framework::INotificationsDelegate,
                                       public framework::Listens<game::model::GameStateEventData> {
public:
    static void Describe(engine::Descriptor<NotificationsInitializer>& d);

    /// Registers the device for the player who has just logged in.
    void OnEvent(const game::model::GameStateEventData& event) override;

    void SendNotificationToken(const std::string& token, std::function<void(bool success)> onFinish) override;
    bool CanSendToken() override;
    std::vector<std::unique_ptr<framework::LocalNotification>> GetNotificationDefinitions(
        framework::INotificationScheduler& scheduler) override;

protected:
    framework::INotificationsDelegate& GetNotificationsDelegate() override { return *this; }
    framework::INotificationStorage* GetStorage() override;
    std::string Translate(const std::string& tag) override;

private:
    void Awake() override { Listen(this); }

    std::optional<NotificationStorage> _storage;
};

}  // namespace client
