#pragma once

#include "client/core/Refreshed.h"
#include "engine/data/Descriptor.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

/// A mark that leads the player to something new, such as an invitation. `IsShown` decides whether it is
/// visible.
///
///     class GuildBadge final : public Badge<Gifts, Player> {
///         bool IsShown() const override;
template <class... TData>
class Badge : public Refreshed<TData...> {
public:
    static void Describe(engine::Descriptor<Badge>& d) { d.template RequiredFields<&Badge::_switch>(); }

    void Refresh() final { _switch->SetState(IsShown()); }

private:
    virtual bool IsShown() const = 0;

    engine::Ref<framework::MultiSwitch> _switch;
};

}  // namespace client
