#pragma once

#include "client/assets/AssetImageLoader.h"
#include "client/shop/OfferTerms.h"

namespace client {

/// A pack of gems in the shop.
class GemsOfferSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<GemsOfferSlot>& d);

    void Setup(std::shared_ptr<const game::Offer> offer);
    void Buy() { _terms->Buy({}); }

private:
    engine::Ref<OfferTerms> _terms;
    engine::Ref<AssetImageLoader> _image;
    engine::Ref<AssetImageLoader> _foreground;
    /// On for a promotion that replaces another pack.
    engine::Ref<framework::MultiSwitch> _ribbonSwitch;
    /// Selects the ribbon: 0 for the promotion of a single pack, 1 for a season's promotions.
    engine::Ref<framework::MultiSwitch> _ribbonTypeSwitch;
};

}  // namespace client
