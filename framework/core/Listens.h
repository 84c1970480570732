#pragma once

#include "framework/core/EventsHub.h"
#include "framework/core/Services.h"

namespace framework {

/// Base class for listeners to several kinds of events, with an `OnEvent` for each. Most listen only while
/// they are shown: they call `Listen(this)` in OnEnable and `StopListening(this)` in OnDisable. Components
/// that start listening in Awake need to stop in OnDestroy only if many of them are created and destroyed, as
/// with texts.
///
///     class GuildPower final : public engine::Component, public Listens<Player, Guilds> {
template <class... TData>
class Listens : public IEventListener<TData>... {
protected:
    template <std::derived_from<Listens> T>
    static void Listen(T* self) {
        if (EventsHub* const hub = Services::Events()) (hub->template Subscribe<TData>(self), ...);
    }
    template <std::derived_from<Listens> T>
    static void StopListening(T* self) {
        if (EventsHub* const hub = Services::Events()) (hub->template Unsubscribe<TData>(self), ...);
    }
};

}  // namespace framework
