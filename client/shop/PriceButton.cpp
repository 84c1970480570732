#include "client/shop/PriceButton.h"

#include "client/core/Localization.h"
#include "framework/core/StringUtils.h"
#include "framework/services/store/IStoreClient.h"
#include "game/rules/Offer.h"

namespace client {

void PriceButton::Describe(engine::Descriptor<PriceButton>& d) {
    d.RequiredFields<&PriceButton::_price, &PriceButton::_priceLoading, &PriceButton::_isInGems>();
}

void PriceButton::ShowOffer(std::shared_ptr<const game::Offer> offer) {
    _offer = std::move(offer);
    if (auto* const store = GameServices::GetService<framework::IStoreClient>()) {
        store->InitializedEvent().Unsubscribe<&PriceButton::Refresh>(this);
        store->InitializedEvent().Subscribe<&PriceButton::Refresh>(this);
    }
    Refresh();
}

void PriceButton::ShowGems(std::int64_t price) {
    _offer = nullptr;
    Show(framework::StringUtils::FormatLongNumber(price), true, true);
}

void PriceButton::Refresh() {
    if (!_offer) return;
    if (_offer->IsFree()) {
        auto* const texts = GameServices::Localization();
        return Show(texts ? texts->Translate("B_FREE") : "", true, false);
    }
    const auto* const store = GameServices::GetService<framework::IStoreClient>();
    const auto product = store ? store->GetProduct(_offer->StoreProductId()) : std::nullopt;
    Show(product ? product->formattedPrice : "", product.has_value(), false);
}

void PriceButton::Show(const std::string& price, bool isKnown, bool isInGems) {
    _price->SetText(price);
    _priceLoading->SetState(isKnown);
    _isInGems->SetState(isInGems);
}

}  // namespace client
