#pragma once

#include <deque>
#include <unordered_map>

#include "client/home/HomeMessage.h"
#include "framework/core/ICustomService.h"
#include "framework/core/Listens.h"
#include "game/model/Events.h"

namespace client {

/// Decides which message is on the home screen. Each has a key, by which it can be replaced or removed.
class HomeMessages final : public engine::Component,
                           public framework::ICustomService,
                           public framework::Listens<game::model::TutorialStoppedEventData> {
public:
    using Config = std::shared_ptr<HomeMessageConfig>;

    static void Describe(engine::Descriptor<HomeMessages>& d);

    /// Shows the message, or queues it while one of the same or a higher priority is on screen. A message
    /// that is interrupted returns later, unless it was closing. A message with the current key replaces the
    /// current one, whatever its priority, and the hero doesn't run in again (`config->animate` is set to
    /// false). If both are the same (see `HomeMessageConfig::IsSame`), nothing changes, unless the current
    /// one is closing: then it's shown again.
    void AddOrUpdate(const std::string& key, Config config);
    void RemoveKey(const std::string& key);
    /// Shows the next message in the queue, unless one is on screen.
    void ShowNext();

    /// Empty if there is no message.
    const std::string& CurrentKey() const { return _message->Key(); }
    /// In scene coordinates. In tutorials, the guild master's gifts fly from there.
    engine::Vec3 GuildMasterPosition() const { return _message->GuildMasterPosition(); }

    void OnEvent(const game::model::TutorialStoppedEventData&) override { RemoveKey("tutorial_dialogue"); }

private:
    void Awake() override;

    void AddToQueue(const std::string& key, Config config);
    void RemoveFromQueue(const std::string& key);
    void Show(const std::string& key, Config config);

    engine::Ref<HomeMessage> _message;
    /// The messages in the queue, by key.
    std::unordered_map<std::string, Config> _dict;
    std::deque<std::string> _queue;
};

}  // namespace client
