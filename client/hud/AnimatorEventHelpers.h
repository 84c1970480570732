#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"

/// Hand on what a clip calls, so that one clip can mean something else on each object that plays it.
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

    /// All with just this key, in their order.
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
