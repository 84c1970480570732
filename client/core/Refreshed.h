#pragma once

#include "engine/core/Component.h"
#include "framework/core/EventsHub.h"
#include "framework/core/Services.h"

namespace client {

/// Calls `Refresh` on each event of one type.
template <class TData>
class RefreshedBy : public framework::IEventListener<TData> {
public:
    void OnEvent(const TData&) override { Refresh(); }
    virtual void Refresh() = 0;
};

/// A component that shows current data. It calls `Refresh` when it is enabled and, until it is disabled, on
/// each event of the types `TData`.
///
///     class GuildPower final : public Refreshed<Player, Guilds> {
///         void Refresh() override;
///
/// Include the headers of these event types. If you override `OnEnable` or `OnDisable`, also call this
/// class's version.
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
