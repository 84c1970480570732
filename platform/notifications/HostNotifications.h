#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "platform/notifications/INotifications.h"

namespace engine {
class Engine;
}

namespace platform {

/// A stand-in for a phone's notifications. Saves them in `notifications.json`, so that they survive a
/// restart. Registered with the engine as `INotifications` while it exists.
///
/// Nothing appears on the screen: a notification counts as shown as soon as its time has come.
class HostNotifications final : public INotifications {
public:
    HostNotifications(engine::Engine& engine, const std::filesystem::path& folder);
    ~HostNotifications() override;
    HostNotifications(const HostNotifications&) = delete;
    HostNotifications& operator=(const HostNotifications&) = delete;

    void RegisterChannel(const NotificationChannel& channel) override;
    void Schedule(const Notification& notification, const std::string& channelId) override;
    void CancelScheduled() override;
    void CancelShown() override;
    std::optional<std::string> TakeLaunchTitle() override;

    std::vector<Notification> Scheduled() const;
    std::vector<Notification> Shown() const;
    /// Simulates that the player taps a notification to return to the game.
    void Tap(const std::string& title);

private:
    bool IsShown(const Notification& notification) const;
    void Load();
    void Save() const;
    void RemoveAll(bool areShown);

    engine::Engine& _engine;
    const std::filesystem::path _file;
    std::vector<std::string> _channels;
    std::vector<Notification> _notifications;
    std::optional<std::string> _launchTitle;
};

}  // namespace platform
