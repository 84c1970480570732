#pragma once

#include "framework/core/EventsHub.h"
#include "framework/core/Services.h"

namespace framework {

/// Base of those who hear of several kinds of events, each in an `OnEvent` of its own. Most listen while they
/// are shown: `Listen(this)` in OnEnable, `StopListening(this)` in OnDisable. Of those who listen from Awake
/// on only what comes and goes in numbers, such as texts, has to stop in OnDestroy.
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
