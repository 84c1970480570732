#pragma once

#include "client/assets/AssetImageLoader.h"
#include "client/shop/PriceButton.h"
#include "client/shop/Purchase.h"
#include "framework/ui/TextSetter.h"
#include "game/rules/EnergyOffers.h"

namespace client {

/// How much energy there is for how many gems, and how much it was before.
class EnergyTerms final : public engine::Component {
public:
    static void Describe(engine::Descriptor<EnergyTerms>& d);

    /// Null for none.
    void Setup(std::shared_ptr<const game::ShopProduct> product);
    /// The energy flies to the top bar from here.
    void Buy(PurchaseOptions options);

private:
    engine::Ref<framework::TextSetter> _energyAmount;
    engine::Ref<framework::TextSetter> _oldAmount;
    engine::Ref<PriceButton> _price;
    engine::Ref<AssetImageLoader> _image;

    std::shared_ptr<const game::ShopProduct> _product;
};

}  // namespace client
