#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"

/// These components pass on the events of animation clips. The same clip can then have a different effect on
/// each object that plays it.
namespace client {

class AnimatorEventHelper final : public engine::Component {
public:
    static void Describe(engine::Descriptor<AnimatorEventHelper>& d);

    void InvokeEvent() { _event.Raise(); }

private:
    engine::Event<> _event;
};

class AnimatorMultiEventsHelper final : public engine::Component {
public:
    static void Describe(engine::Descriptor<AnimatorMultiEventsHelper>& d);

    /// Raises all events with this key, in the order of the list.
    void InvokeEvent(const std::string& key);

private:
    struct EventConfig {
        static void Describe(engine::Descriptor<EventConfig>& d);

        std::string key;
        engine::Event<> event;
    };

    std::vector<EventConfig> _events;
};

}  // namespace client
