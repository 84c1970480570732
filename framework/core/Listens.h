#pragma once

#include "framework/core/EventsHub.h"
#include "framework/core/Services.h"

namespace framework {

/// Base class for listeners to several kinds of events, with an `OnEvent` for each. Most listen only while
/// they are shown: they call `Listen(this)` in OnEnable and `StopListening(this)` in OnDisable. Components
/// that start listening in Awake don't have to stop, because destroyed listeners are skipped. Only those that
/// are created and destroyed in large numbers, such as `TextSetter`, should stop in OnDestroy.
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
