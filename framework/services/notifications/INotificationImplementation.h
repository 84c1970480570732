#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "framework/core/OrderedMap.h"

namespace framework {

struct NotificationText {
    std::string title;
    std::string message;
};

/// The game's notification types.
class INotificationImplementation {
public:
    virtual ~INotificationImplementation() = default;

    /// The texts of each type, in the player's language.
    virtual OrderedMap<std::string, NotificationText> Messages() const = 0;
    /// The types that are counted in the number on the app's icon. Not used on Android, where the device
    /// itself counts the notifications.
    virtual std::vector<std::string> TypesWithApplicationBadge() const = 0;
    virtual void Reschedule(std::string_view type) = 0;
    virtual bool IsEnabledByDefault(std::string_view type) const = 0;
};

}  // namespace framework
