#pragma once

#include <deque>
#include <unordered_map>

#include "client/home/HomeMessage.h"
#include "framework/core/ICustomService.h"
#include "framework/core/Listens.h"
#include "game/model/Events.h"

namespace client {

/// Decides which of the messages to the player is on the home screen. Each has a key, under which it can be
/// replaced and withdrawn.
class HomeMessages final : public engine::Component,
                           public framework::ICustomService,
                           public framework::Listens<game::model::TutorialStoppedEventData> {
public:
    using Config = std::shared_ptr<HomeMessageConfig>;

    static void Describe(engine::Descriptor<HomeMessages>& d);

    /// A message on screen gives way only to a higher priority, and comes back afterwards. A new one under
    /// the key on screen takes its place without running in, which is noted in the config itself. One that is
    /// closing is over: it doesn't come back, and the same message shows anew.
    void AddOrUpdate(const std::string& key, Config config);
    void RemoveKey(const std::string& key);
    /// When nothing is on screen.
    void ShowNext();

    /// Empty when nothing is on screen.
    const std::string& CurrentKey() const { return _message->Key(); }
    /// In the world; where what the guild master gives comes from.
    engine::Vec3 GuildMasterPosition() const { return _message->GuildMasterPosition(); }

    void OnEvent(const game::model::TutorialStoppedEventData&) override { RemoveKey("tutorial_dialogue"); }

private:
    void Awake() override;

    void AddToQueue(const std::string& key, Config config);
    void RemoveFromQueue(const std::string& key);
    void Show(const std::string& key, Config config);

    engine::Ref<HomeMessage> _message;
    /// A key waits in the queue exactly when it has a message here.
    std::unordered_map<std::string, Config> _dict;
    std::deque<std::string> _queue;
};

}  // namespace client
