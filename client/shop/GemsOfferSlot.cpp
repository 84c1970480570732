/*
 * Shows a pack of gems, with a ribbon if it replaces another offer, and passes it to the terms for
 * the purchase.
 */
#include "client/shop/GemsOfferSlot.h"

#include "game/rules/Offer.h"

namespace client {

void GemsOfferSlot::Describe(engine::Descriptor<GemsOfferSlot>& d) {
    d.RequiredFields<&GemsOfferSlot::_terms, &GemsOfferSlot::_image, &GemsOfferSlot::_foreground,
                     &GemsOfferSlot::_ribbonSwitch, &GemsOfferSlot::_ribbonTypeSwitch>();
    d.Methods<&GemsOfferSlot::Buy>();
}

void GemsOfferSlot::Setup(std::shared_ptr<const game::Offer> offer) {
    _image->Setup(offer->GetShopImage(0));
    _foreground->Setup(offer->ForegroundAssetId());
    _ribbonSwitch->SetState(offer->ReplacedOffer() != nullptr);
    // An offer without data gets 0, the same as one of the type named here.
    _ribbonTypeSwitch->SetState(offer->Data() && !offer->Data()->IsOfType("PromoRandomOne"));
    _terms->Setup(std::move(offer));
}

}  // namespace client
