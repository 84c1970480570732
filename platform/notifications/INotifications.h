#pragma once

#include <chrono>
#include <optional>
#include <string>

namespace platform {

/// A kind of notifications that the player can switch off in the device's own settings.
struct NotificationChannel {
    std::string id;
    std::string name;
    std::string description;
    /// From 0, never shown, to 5, over everything.
    int importance = 3;
    bool canShowBadge = true;
    bool isHeardInDoNotDisturb = false;
    bool usesLights = false;
    bool vibrates = false;
    /// Whether its texts can be read while the device is locked.
    bool isPublic = false;
};

struct Notification {
    std::string title;
    std::string text;
    /// Names of pictures that belong to the app, or empty for its own.
    std::string smallIcon;
    std::string largeIcon;
    std::chrono::sys_seconds time;
    int number = 1;
    /// Goes away when the player taps it.
    bool closesOnTap = true;
};

/// Tells the player something at a set time, whether the game runs then or not, and also after the device was
/// switched off. Asks them for permission where the system wants that; nothing else does. Found through the
/// engine as long as there is a scene. For the main thread.
class INotifications {
public:
    virtual ~INotifications() = default;

    /// At each start. One with the same id takes the former's place.
    virtual void RegisterChannel(const NotificationChannel& channel) = 0;
    /// One for a channel that nobody has registered is never shown.
    virtual void Schedule(const Notification& notification, const std::string& channelId) = 0;
    /// Those whose time hasn't come.
    virtual void CancelScheduled() = 0;
    /// Takes back those that the player can see.
    virtual void CancelShown() = 0;

    /// The title of the one whose tap started the game. Only the first call answers it.
    virtual std::optional<std::string> TakeLaunchTitle() = 0;
};

}  // namespace platform
