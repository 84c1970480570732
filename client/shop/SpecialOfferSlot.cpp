/*
 * Fills a shop slot with an offer's picture, foreground and terms.
 */
#include "client/shop/SpecialOfferSlot.h"

#include "game/rules/Offer.h"

namespace client {

void SpecialOfferSlot::Describe(engine::Descriptor<SpecialOfferSlot>& d) {
    d.RequiredFields<&SpecialOfferSlot::_terms, &SpecialOfferSlot::_image, &SpecialOfferSlot::_foreground>();
    d.Methods<&SpecialOfferSlot::Buy>();
}

void SpecialOfferSlot::Setup(std::shared_ptr<const game::Offer> offer, int offersCount) {
    _image->Setup(offer->GetShopImage(offersCount));
    _foreground->Setup(offer->ForegroundAssetId());
    // Must stay last: it moves `offer` away, and the lines above still read it.
    _terms->Setup(std::move(offer));
}

}  // namespace client
