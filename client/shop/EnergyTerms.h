#pragma once

#include "client/assets/AssetImageLoader.h"
#include "client/shop/PriceButton.h"
#include "client/shop/Purchase.h"
#include "framework/ui/TextSetter.h"
#include "game/rules/EnergyOffers.h"

namespace client {

/// How much energy an offer contains, how much it was before the promotion, and the price in gems.
class EnergyTerms final : public engine::Component {
public:
    static void Describe(engine::Descriptor<EnergyTerms>& d);

    /// `product` may be null.
    void Setup(std::shared_ptr<const game::ShopProduct> product);
    /// Buys the energy, which then flies from here to the top bar.
    void Buy(PurchaseOptions options);

private:
    engine::Ref<framework::TextSetter> _energyAmount;
    engine::Ref<framework::TextSetter> _oldAmount;
    engine::Ref<PriceButton> _price;
    engine::Ref<AssetImageLoader> _image;

    std::shared_ptr<const game::ShopProduct> _product;
};

}  // namespace client
