/*
 * Shows an energy product in the shop with the time of its end and a ribbon for promotions, and
 * leaves the purchase to EnergyTerms.
 */
#pragma once

#include "client/shop/EnergyTerms.h"
#include "framework/ui/GenericTimerBehaviour.h"

namespace client {

/// An energy offer in the shop.
class EnergyOfferSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<EnergyOfferSlot>& d) {
        d.RequiredFields<&EnergyOfferSlot::_terms, &EnergyOfferSlot::_timer, &EnergyOfferSlot::_ribbon>();
        d.Methods<&EnergyOfferSlot::Buy>();
    }

    // The product must not be null, although EnergyTerms would accept that.
    void Setup(std::shared_ptr<const game::ShopProduct> product) {
        _timer->SetTimer(GameServices::GetCurrentTimestamp, product->EndTimestamp(), {});
        _ribbon->SetState(product->Data() && ValueOf(product->Data()->isPromo));
        // Comes last because the move empties `product`, which the lines above read.
        _terms->Setup(std::move(product));
    }
    void Buy() { _terms->Buy({}); }

private:
    engine::Ref<EnergyTerms> _terms;
    engine::Ref<framework::GenericTimerBehaviour> _timer;
    engine::Ref<framework::MultiSwitch> _ribbon;
};

}  // namespace client
