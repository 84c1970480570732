#pragma once

#include "engine/data/Descriptor.h"
#include "framework/core/EventsHub.h"
#include "framework/core/Services.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

/// One kind of news that a badge looks again for.
template <class TData>
class RefreshedBy : public framework::IEventListener<TData> {
public:
    void OnEvent(const TData&) override { Refresh(); }
    virtual void Refresh() = 0;
};

/// A mark on the way to something that waits for the player. It looks again whenever one of these comes.
///
///     class GuildBadge final : public Badge<Gifts, Player> {
///         bool IsShown() const override;
template <class... TData>
class Badge : public engine::Component, public RefreshedBy<TData>... {
public:
    static void Describe(engine::Descriptor<Badge>& d) { d.template RequiredFields<&Badge::_switch>(); }

    void Refresh() final { _switch->SetState(IsShown()); }

protected:
    void OnEnable() override {
        if (auto* const hub = framework::Services::Events()) (hub->template Subscribe<TData>(this), ...);
        Refresh();
    }
    void OnDisable() override {
        if (auto* const hub = framework::Services::Events()) (hub->template Unsubscribe<TData>(this), ...);
    }

private:
    virtual bool IsShown() const = 0;

    engine::Ref<framework::MultiSwitch> _switch;
};

}  // namespace client
