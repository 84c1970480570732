#pragma once

#include <functional>
#include <typeinfo>

#include "engine/core/Component.h"

namespace client {

/// Joins what a burst of events would cause again and again into one call.
class EventThrottler {
public:
    /// Calls on the next frame. Of several calls in one frame for the same event and owner the last one
    /// counts.
    template <class TEvent>
    static void OncePerFrame(std::function<void()> action, const engine::Component& owner) {
        OncePerFrame(std::move(action), owner, typeid(TEvent));
    }

private:
    static void OncePerFrame(std::function<void()> action, const engine::Component& owner,
                             const std::type_info& event);
};

}  // namespace client
