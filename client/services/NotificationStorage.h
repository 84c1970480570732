/*
 * Gives the notification framework references to four settings inside the game's local data, so
 * what it changes through them changes the game's own settings, and no copy has to be kept in
 * step.
 */
#pragma once

#include "framework/services/notifications/INotificationStorage.h"
#include "game/localdata/LocalDataManager.h"

namespace client {

/// Stores the data of notifications among the game's settings.
class NotificationStorage final : public framework::INotificationStorage {
public:
    explicit NotificationStorage(game::LocalDataManager& data) : _data(data) {}

    framework::LocalDataSetting<bool>& AskedForNotifications() override {
        return _data.askedForNotifications;
    }
    framework::LocalDataSetting<Notifications>& ScheduledNotifications() override {
        return _data.scheduledNotifications;
    }
    framework::LocalDataSetting<bool>& UseLocalNotifications() override {
        return _data.useLocalNotifications;
    }
    framework::LocalDataSetting<Types>& EnabledNotificationTypes() override {
        return _data.enabledNotificationTypes;
    }

private:
    // Not owned. The manager must outlive this object, because the getters return references into
    // it.
    game::LocalDataManager& _data;
};

}  // namespace client
