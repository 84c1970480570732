#pragma once

#include "client/assets/AssetImageLoader.h"
#include "client/shop/OfferTerms.h"

namespace client {

/// An offer in the shop that may contain any kind of reward.
class SpecialOfferSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<SpecialOfferSlot>& d);

    /// `offersCount` selects the picture: the fewer offers there are, the larger it is. 0 stands for many.
    void Setup(std::shared_ptr<const game::Offer> offer, int offersCount);
    void Buy() { _terms->Buy({.showsFreeRewards = true}); }

private:
    engine::Ref<OfferTerms> _terms;
    engine::Ref<AssetImageLoader> _image;
    engine::Ref<AssetImageLoader> _foreground;
};

}  // namespace client
