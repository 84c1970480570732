#pragma once

#include "client/core/Refreshed.h"
#include "engine/data/Descriptor.h"
#include "framework/ui/Slots.h"
#include "game/model/Events.h"

namespace client {

/// Up to two offers on the home screen: those without an end first, then those that end soonest.
class HomeOffers final : public Refreshed<game::model::UpdateOffersEventData> {
public:
    static void Describe(engine::Descriptor<HomeOffers>& d) { d.RequiredFields<&HomeOffers::_slots>(); }

    void Refresh() override;

private:
    engine::Ref<framework::Slots> _slots;
};

}  // namespace client
