#include "client/shop/EnergyTerms.h"

#include <utility>

#include "engine/core/Engine.h"
#include "engine/render/View.h"

namespace client {
namespace {

/// The server may be faster than a finger.
constexpr double SECONDS_OF_A_DOUBLE_TAP_ON_ENERGY = 0.35;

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
    _oldAmount->Owner().SetActive(before > 0);
    _price->ShowGems(data ? ValueOf(data->gemsPrice) : 0);
    _image->Setup(data ? ValueOf(data->assetId) : 0);
}

void EnergyTerms::Buy(PurchaseOptions options) {
    const double now = GetEngine().GetClock().RealTime();
    const double last = std::exchange(_lastTap, now);
    if (!_product || (last >= 0 && now - last < SECONDS_OF_A_DOUBLE_TAP_ON_ENERGY)) return;
    options.start = engine::View::Main().ToScreen(Owner().WorldPosition());
    client::Buy(*_product, std::move(options));
}

}  // namespace client
