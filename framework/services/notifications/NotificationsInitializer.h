#pragma once

#include <memory>
#include <optional>

#include "engine/core/Component.h"
#include "framework/services/notifications/INotificationsDelegate.h"
#include "framework/services/notifications/NotificationManager.h"
#include "framework/services/notifications/NotificationsSettings.h"

namespace framework {

/// Brings notifications up. A game derives from it and says what it has to tell, and where it keeps that.
class NotificationsInitializer : public engine::Component {
public:
    static void Describe(engine::Descriptor<NotificationsInitializer>& d);

    /// Once in each run. Services can be found from here on; push messages come when their own way is up.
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
