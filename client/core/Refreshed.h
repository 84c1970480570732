#pragma once

#include "engine/core/Component.h"
#include "framework/core/EventsHub.h"
#include "framework/core/Services.h"

namespace client {

/// One kind of news after which something looks again.
template <class TData>
class RefreshedBy : public framework::IEventListener<TData> {
public:
    void OnEvent(const TData&) override { Refresh(); }
    virtual void Refresh() = 0;
};

/// A component that shows how things are: it looks when it comes into sight, and again at all news of these
/// kinds.
///
///     class GuildPower final : public Refreshed<Player, Guilds> {
///         void Refresh() override;
///
/// Needs the headers of these news. Whoever does more in OnEnable or OnDisable also calls these here.
template <class... TData>
class Refreshed : public engine::Component, public RefreshedBy<TData>... {
public:
    void Refresh() override = 0;

protected:
    void OnEnable() override {
        if (auto* const hub = framework::Services::Events()) (hub->template Subscribe<TData>(this), ...);
        Refresh();
    }
    void OnDisable() override {
        if (auto* const hub = framework::Services::Events()) (hub->template Unsubscribe<TData>(this), ...);
    }
};

}  // namespace client
