#pragma once

#include "engine/data/Descriptor.h"
#include "framework/core/Listens.h"
#include "framework/ui/Slots.h"
#include "game/model/Events.h"

namespace client {

/// The offers that end soonest, on the home screen.
class HomeOffers final : public engine::Component,
                         public framework::Listens<game::model::UpdateOffersEventData> {
public:
    static void Describe(engine::Descriptor<HomeOffers>& d) { d.RequiredFields<&HomeOffers::_slots>(); }

    void Refresh();

    void OnEvent(const game::model::UpdateOffersEventData&) override { Refresh(); }

private:
    void OnEnable() override;
    void OnDisable() override { StopListening(this); }

    engine::Ref<framework::Slots> _slots;
};

}  // namespace client
