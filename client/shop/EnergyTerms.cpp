/*
 * Shows an energy product's amount, price and picture, and starts its purchase. Setup stores the
 * product for Buy; if it is null, Setup uses zeros and Buy does nothing.
 */
#include "client/shop/EnergyTerms.h"

#include <utility>

#include "engine/canvas/Button.h"
#include "engine/render/View.h"

namespace client {
namespace {

std::int64_t EnergyIn(const game::model::StaticShopProduct* product) {
    return product && product->rewardses ? product->rewardses->energy : 0;
}

}  // namespace

void EnergyTerms::Describe(engine::Descriptor<EnergyTerms>& d) {
    d.RequiredFields<&EnergyTerms::_energyAmount, &EnergyTerms::_oldAmount, &EnergyTerms::_price,
                     &EnergyTerms::_image>();
}

void EnergyTerms::Setup(std::shared_ptr<const game::ShopProduct> product) {
    _product = std::move(product);
    const auto* const data = _product ? _product->Data() : nullptr;
    const std::int64_t before = EnergyIn(_product ? _product->ReplacedProduct() : nullptr);
    _energyAmount->SetText(EnergyIn(data));
    _oldAmount->SetText(before);
    // The old amount appears only if the replaced product gave energy: 50 is shown, 0 is hidden.
    _oldAmount->Owner().SetActive(before > 0);
    const std::int64_t price = data ? ValueOf(data->gemsPrice) : 0;
    _price->ShowGems(price);
    // The button also gets the product's id, price and energy, so it must be updated with each new
    // product.
    engine::Button::SetDecision(_price->Owner(), {_product ? _product->Id() : 0, price, EnergyIn(data)});
    _image->Setup(data ? ValueOf(data->assetId) : 0);
}

void EnergyTerms::Buy(PurchaseOptions options) {
    if (!_product) return;
    // Replaces any start that the caller has set.
    options.start = engine::View::Main().ToScreen(Owner().WorldPosition());
    client::Buy(*_product, std::move(options));
}

}  // namespace client
