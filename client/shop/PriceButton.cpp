/*
 * Shows a price and remembers the terms behind it. ShowOffer records the offer's terms and waits
 * for the store's initialisation event, and Refresh then picks between free, the store's price and
 * a loading state. ShowGems bypasses the store. IsOutdated computes the terms afresh and compares
 * them with the recorded ones, which lets a caller stop a purchase on changed terms.
 */
#include "client/shop/PriceButton.h"

#include "engine/canvas/Button.h"
#include "framework/core/StringUtils.h"
#include "framework/services/store/IStoreClient.h"
#include "game/rules/Offer.h"

namespace client {
namespace {

/// Returns everything that the player agrees to by paying: the offer, its price and its rewards.
std::vector<std::int64_t> TermsOf(const game::Offer* offer) {
    const auto* const data = offer ? offer->Data() : nullptr;
    // An offer without data has no terms. IsOutdated checks for data itself and doesn't rely on
    // this empty list.
    if (!data) return {};
    // The hash lets the product id fit into a list of numbers. It is only comparable within one
    // run of the program, so don't store it.
    const auto product = static_cast<std::int64_t>(std::hash<std::string>()(offer->StoreProductId()));
    std::vector<std::int64_t> terms = {offer->Id(), offer->Price(), product};
    // For example, offer 7 at price 499 with 100 gems and no energy gives 7, 499, the hash, 0 and
    // 100. If the gems change to 80, the lists differ.
    if (data->reward) terms.insert(terms.end(), {data->reward->energy, data->reward->gems});
    for (const auto& item : offer->GetSkinRewards())
        if (const auto* const skin = dynamic_cast<const game::model::SkinItemConfig*>(item.get()))
            terms.insert(terms.end(), {static_cast<std::int64_t>(skin->id), skin->amount});
    return terms;
}

}  // namespace

void PriceButton::Describe(engine::Descriptor<PriceButton>& d) {
    d.RequiredFields<&PriceButton::_price, &PriceButton::_priceLoading, &PriceButton::_isInGems>();
}

void PriceButton::ShowOffer(std::shared_ptr<const game::Offer> offer) {
    _offer = std::move(offer);
    // A copy of the values is needed because the data behind the same offer pointer can change
    // later.
    _terms = TermsOf(_offer.get());
    engine::Button::SetDecision(Owner(), _terms);
    if (auto* const store = GameServices::GetService<framework::IStoreClient>()) {
        // Unsubscribing first leaves a single subscription, however often an offer is shown.
        store->InitializedEvent().Unsubscribe<&PriceButton::Refresh>(this);
        store->InitializedEvent().Subscribe<&PriceButton::Refresh>(this);
    }
    Refresh();
}

void PriceButton::ShowGems(std::int64_t price) {
    // Without an offer, a late event from the store can't overwrite the gem price, and IsOutdated
    // returns false.
    _offer = nullptr;
    Show(framework::StringUtils::FormatLongNumber(price), true, true);
}

bool PriceButton::IsOutdated() const {
    // An offer that has lost its data doesn't count as outdated. OfferTerms then goes on to the
    // purchase, which refuses it with an alert.
    return _offer && _offer->Data() && TermsOf(_offer.get()) != _terms;
}

void PriceButton::Refresh() {
    if (!_offer) return;
    // Free offers are handled before the store is asked, so they never wait for it.
    if (_offer->IsFree()) return Show("B_FREE", true, false);
    const auto* const store = GameServices::GetService<framework::IStoreClient>();
    const auto product = store ? store->GetProduct(_offer->StoreProductId()) : std::nullopt;
    // Without a store or product, the text is empty and the button shows its loading state until
    // Refresh runs again.
    Show(product ? product->formattedPrice : "", product.has_value(), false);
}

void PriceButton::Show(const std::string& price, bool isKnown, bool isInGems) {
    _price->Setup(price, price);
    _price->SetText();
    _priceLoading->SetState(isKnown);
    _isInGems->SetState(isInGems);
}

}  // namespace client
