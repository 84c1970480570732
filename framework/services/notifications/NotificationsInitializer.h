#pragma once

#include <memory>
#include <optional>

#include "engine/core/Component.h"
#include "framework/services/notifications/INotificationsDelegate.h"
#include "framework/services/notifications/NotificationManager.h"
#include "framework/services/notifications/NotificationsSettings.h"

namespace framework {

/// Starts the notifications. A game derives its own initializer, which provides the notification types, the
/// texts and the storage.
class NotificationsInitializer : public engine::Component {
public:
    static void Describe(engine::Descriptor<NotificationsInitializer>& d);

    /// Registers the notification services. Calls after the first one do nothing. Push tokens only arrive if
    /// the `FirebaseCore` service already exists, and not before it has been initialised.
    void Setup();

protected:
    virtual INotificationsDelegate& GetNotificationsDelegate() = 0;
    /// May be null.
    virtual INotificationStorage* GetStorage() = 0;
    virtual std::string Translate(const std::string& tag) = 0;

private:
    std::shared_ptr<const NotificationsSettings> _settings;
    std::optional<NotificationManager> _manager;
};

}  // namespace framework
