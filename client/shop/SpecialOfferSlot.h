#pragma once

#include "client/assets/AssetImageLoader.h"
#include "client/shop/OfferTerms.h"

namespace client {

/// An offer in the shop that may bring anything.
class SpecialOfferSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<SpecialOfferSlot>& d);

    /// Few offers have larger pictures; 0 stands for many.
    void Setup(std::shared_ptr<const game::Offer> offer, int offersCount);
    void Buy() { _terms->Buy({.showsFreeRewards = true}); }

private:
    engine::Ref<OfferTerms> _terms;
    engine::Ref<AssetImageLoader> _image;
    engine::Ref<AssetImageLoader> _foreground;
};

}  // namespace client
