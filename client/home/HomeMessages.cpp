/*
 * Keeps one message on screen and the others waiting. `_queue` holds the order of the keys and
 * `_dict` the message for each, so both must change together. Whatever is shown gets `ShowNext` as
 * its callback, which takes the next key from the front.
 */
#include "client/home/HomeMessages.h"

#include "client/core/GameServices.h"
#include "framework/core/Bind.h"

namespace client {

void HomeMessages::Describe(engine::Descriptor<HomeMessages>& d) {
    d.RequiredFields<&HomeMessages::_message>();
}

void HomeMessages::AddOrUpdate(const std::string& key, Config config) {
    if (!config) return;
    const Config shown = _message->Config();
    if (shown && key == CurrentKey()) {
        config->animate = false;
        if (_message->IsClosing() || !config->IsSame(shown.get())) Show(key, std::move(config));
        return;
    }
    // With 5 on screen, a new 5 waits and a new 6 interrupts. `ShowNext` does nothing here while a
    // message is still on screen.
    if (!shown || shown->priority >= config->priority) {
        AddToQueue(key, std::move(config));
        return ShowNext();
    }
    if (!_message->IsClosing()) AddToQueue(CurrentKey(), shown);
    // Remove an older version from the queue. It would be shown again later, perhaps with a reward that has
    // been collected by then.
    RemoveFromQueue(key);
    Show(key, std::move(config));
}

void HomeMessages::RemoveKey(const std::string& key) {
    RemoveFromQueue(key);
    if (!_message->Config() || key != CurrentKey() || _message->IsClosing()) return;
    _message->Disable();
    ShowNext();
}

void HomeMessages::ShowNext() {
    if (_message->Config() || _queue.empty()) return;
    const std::string key = std::move(_queue.front());
    _queue.pop_front();
    // The key must be in `_dict`: an empty node has no `mapped()`.
    Show(key, std::move(_dict.extract(key).mapped()));
}

void HomeMessages::Awake() {
    GameServices::AddService<HomeMessages>(this);
    Listen(this);
}

void HomeMessages::AddToQueue(const std::string& key, Config config) {
    // A key that is already waiting keeps its place and only gets the new message. Priority
    // doesn't affect the order.
    if (!_dict.contains(key)) _queue.push_back(key);
    _dict[key] = std::move(config);
}

void HomeMessages::RemoveFromQueue(const std::string& key) {
    std::erase(_queue, key);
    _dict.erase(key);
}

void HomeMessages::Show(const std::string& key, Config config) {
    _message->Show(key, std::move(config), framework::Bind<&HomeMessages::ShowNext>(this));
}

}  // namespace client
