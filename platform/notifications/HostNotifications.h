#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "platform/notifications/INotifications.h"

namespace engine {
class Engine;
}

namespace platform {

/// Keeps the schedule in `notifications.json`, which outlives the game. The engine knows it as
/// `INotifications` while it lives.
///
/// Nothing here pops up: a notification counts as shown from its time on.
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
    /// What the player does to come back to the game.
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
