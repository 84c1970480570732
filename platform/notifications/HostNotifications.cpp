#include "platform/notifications/HostNotifications.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "platform/JsonFields.h"

namespace platform {
namespace {

using engine::Json;

Json Write(const Notification& notification) {
    return Json::Object({{"time", notification.time.time_since_epoch().count()},
                         {"title", notification.title},
                         {"text", notification.text}});
}

Notification Read(const Json& record) {
    return {.title = TextOf(record, "title"),
            .text = TextOf(record, "text"),
            .time = std::chrono::sys_seconds(std::chrono::seconds(NumberOf(record, "time")))};
}

}  // namespace

HostNotifications::HostNotifications(engine::Engine& engine, const std::filesystem::path& folder)
    : _engine(engine), _file(folder / "notifications.json") {
    Load();
    _engine.Provide<INotifications>(*this);
}

HostNotifications::~HostNotifications() {
    _engine.Withdraw<INotifications>();
}

void HostNotifications::RegisterChannel(const NotificationChannel& channel) {
    _channels.push_back(channel.id);
}

void HostNotifications::Schedule(const Notification& notification, const std::string& channelId) {
    if (std::ranges::find(_channels, channelId) == _channels.end())
        return engine::log::Warning("Can't schedule a notification for the unregistered channel " +
                                    channelId);
    _notifications.push_back(notification);
    Save();
}

void HostNotifications::CancelScheduled() {
    RemoveAll(false);
}

void HostNotifications::CancelShown() {
    RemoveAll(true);
}

std::optional<std::string> HostNotifications::TakeLaunchTitle() {
    return std::exchange(_launchTitle, std::nullopt);
}

std::vector<Notification> HostNotifications::Scheduled() const {
    std::vector<Notification> scheduled = _notifications;
    std::erase_if(scheduled, [this](const Notification& one) { return IsShown(one); });
    return scheduled;
}

std::vector<Notification> HostNotifications::Shown() const {
    std::vector<Notification> shown = _notifications;
    std::erase_if(shown, [this](const Notification& one) { return !IsShown(one); });
    return shown;
}

void HostNotifications::Tap(const std::string& title) {
    const auto tapped = std::ranges::find_if(
        _notifications, [&](const Notification& one) { return one.title == title && IsShown(one); });
    if (tapped == _notifications.end()) return;
    _notifications.erase(tapped);
    _launchTitle = title;
    Save();
}

bool HostNotifications::IsShown(const Notification& notification) const {
    return notification.time <= _engine.GetClock().Wall();
}

void HostNotifications::Load() {
    const std::optional<std::string> text = engine::ReadFile(_file);
    if (!text) return;
    try {
        const Json records = Json::Parse(*text, _file.string());
        for (const Json& record : records.Items()) _notifications.push_back(Read(record));
    } catch (const engine::DataError& failure) {
        engine::log::Warning("Can't read the saved notifications: " + std::string(failure.what()));
    }
}

void HostNotifications::Save() const {
    Json records = Json::List();
    for (const Notification& notification : _notifications) records.Add(Write(notification));
    std::string error;
    if (!engine::WriteFile(_file, records.Write(2), &error))
        engine::log::Warning("Can't save the notifications: " + error);
}

void HostNotifications::RemoveAll(bool areShown) {
    if (std::erase_if(_notifications, [&](const Notification& one) { return IsShown(one) == areShown; }) > 0)
        Save();
}

}  // namespace platform
