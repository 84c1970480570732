/*
 * Holds the values for the Android notification channel and icons, with defaults for the channel,
 * and describes them so that they can be loaded as data.
 */
#pragma once

#include <string>

#include "engine/data/Descriptor.h"

namespace framework {

/// The channel and the icons of notifications on Android, from `settings/notifications`.
struct NotificationsSettings {
    static void Describe(engine::Descriptor<NotificationsSettings>& d) {
        // A new setting must be listed here as well as declared below, otherwise it isn't loaded.
        d.Fields<&NotificationsSettings::androidChannelId, &NotificationsSettings::androidChannelName,
                 &NotificationsSettings::androidChannelImportance,
                 &NotificationsSettings::androidChannelDescription,
                 &NotificationsSettings::androidChannelCanShowBadge, &NotificationsSettings::androidSmallIcon,
                 &NotificationsSettings::androidLargeIcon>();
    }

    std::string androidChannelId = "default";
    std::string androidChannelName = "Default Channel";
    // Android doesn't let an app raise the importance of an existing channel, so a higher value
    // needs a new `androidChannelId` to reach players who already have the channel.
    int androidChannelImportance = 4;
    std::string androidChannelDescription = "Generic notifications";
    bool androidChannelCanShowBadge = true;
    std::string androidSmallIcon;
    std::string androidLargeIcon;
};

}  // namespace framework
