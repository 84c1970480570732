#pragma once

#include <chrono>
#include <optional>
#include <string>

namespace platform {

/// A category of notifications that the player can turn off in the device's settings.
struct NotificationChannel {
    std::string id;
    std::string name;
    std::string description;
    /// From 0 (never shown) to 5 (shown on top of everything).
    int importance = 3;
    bool canShowBadge = true;
    bool isHeardInDoNotDisturb = false;
    bool usesLights = false;
    bool vibrates = false;
    /// Whether the texts are visible while the device is locked.
    bool isPublic = false;
};

struct Notification {
    std::string title;
    std::string text;
    /// The names of pictures in the app's package. Empty for the app's own icon.
    std::string smallIcon;
    std::string largeIcon;
    std::chrono::sys_seconds time;
    int number = 1;
    /// Whether the notification disappears when the player taps it.
    bool closesOnTap = true;
};

/// Shows notifications at a set time, even if the game isn't running or the device has been restarted. Asks
/// the player for permission if the system requires it, since the callers don't. Available through
/// `Engine::Find` as long as the scene has any objects. Use it on the main thread.
class INotifications {
public:
    virtual ~INotifications() = default;

    /// Call this at each start. Replaces a channel with the same id.
    virtual void RegisterChannel(const NotificationChannel& channel) = 0;
    /// The notification is never shown if the channel isn't registered.
    virtual void Schedule(const Notification& notification, const std::string& channelId) = 0;
    /// Cancels the notifications whose time hasn't come yet.
    virtual void CancelScheduled() = 0;
    /// Removes the notifications that the player can see.
    virtual void CancelShown() = 0;

    /// Returns the title of the notification that the player tapped to start the game. Only the first call
    /// returns it.
    virtual std::optional<std::string> TakeLaunchTitle() = 0;
};

}  // namespace platform
