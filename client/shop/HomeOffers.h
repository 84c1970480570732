#pragma once

#include "engine/canvas/StackGroup.h"
#include "engine/data/Descriptor.h"
#include "framework/core/Listens.h"
#include "framework/ui/Slots.h"
#include "game/model/Events.h"

namespace client {

/// The offers that end soonest, on the home screen.
class HomeOffers final : public engine::Component,
                         public framework::Listens<game::model::UpdateOffersEventData> {
public:
    static void Describe(engine::Descriptor<HomeOffers>& d) {
        d.RequiredFields<&HomeOffers::_slots, &HomeOffers::_row>();
    }

    void Refresh();

    /// They come and go before the player's eyes, so what stands behind them moves softly.
    void OnEvent(const game::model::UpdateOffersEventData&) override;

private:
    void OnEnable() override;
    void OnDisable() override { StopListening(this); }

    engine::Ref<framework::Slots> _slots;
    engine::Ref<engine::HorizontalGroup> _row;
};

}  // namespace client
