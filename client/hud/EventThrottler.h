#pragma once

#include <functional>
#include <typeinfo>

#include "engine/core/Component.h"

namespace client {

/// Combines a burst of events into a single call.
class EventThrottler {
public:
    /// Calls `action` in the next frame. If this function is called several times in a frame for the same
    /// event and owner, only the last `action` counts.
    template <class TEvent>
    static void OncePerFrame(std::function<void()> action, const engine::Component& owner) {
        OncePerFrame(std::move(action), owner, typeid(TEvent));
    }

private:
    static void OncePerFrame(std::function<void()> action, const engine::Component& owner,
                             const std::type_info& event);
};

}  // namespace client
