/*
 * Splits the shop's offers into lists by kind and answers questions across them. The predicates
 * below decide which offers enter the flash, special and chain lists, while gem and energy offers
 * have classes of their own. Shop and featured lists are merged from those three on request. Seen
 * marks are kept per list, and shop promotions are copied to local data.
 */
#include "game/rules/PlayerOffers.h"

#include <algorithm>

#include "game/model/Root.h"

namespace game {
namespace {

bool IsFlashOffer(const model::Offer& offer) {
    // The prefix covers a whole family of types, and the second type joins them although its name
    // doesn't match.
    return offer.Type().starts_with("Flash") || offer.IsOfType("PromoSeasonAllPack");
}

bool IsSpecialOffer(const model::Offer& offer) {
    // A promo offer that replaces another one isn't special.
    return offer.IsPromo() && ValueOf(offer.replaceId) == 0;
}

bool IsChainOffer(const model::Offer& offer) {
    return offer.IsOfType("Chain");
}

}  // namespace

PlayerOffers::PlayerOffers(const model::Root& data, LocalDataManager& localDataManager,
                           framework::EventsHub* eventsHub)
    : gemOffers(data, localDataManager.seenGemOffers, eventsHub),
      energyOffers(data, localDataManager, eventsHub),
      flashOffers(IsFlashOffer, data, localDataManager.seenFlashOffers, eventsHub),
      specialOffers(IsSpecialOffer, data, localDataManager.seenSpecialOffers, eventsHub),
      chainOffers(IsChainOffer, data, localDataManager.seenChainOffers, eventsHub),
      _data(data),
      _localDataManager(localDataManager),
      _eventsHub(eventsHub) {
    if (eventsHub) eventsHub->Subscribe<model::ShopPromotions>(this);
}

PlayerOffers::Item PlayerOffers::GetOffer(std::int32_t id) {
    // The first list that knows the id wins. The cast gives all the pointers one type, which the
    // braced list needs.
    for (OffersOfKind* const offers :
         {static_cast<OffersOfKind*>(&gemOffers), &specialOffers, &chainOffers, &flashOffers})
        if (Item offer = offers->GetOffer(id)) return offer;
    return nullptr;
}

PlayerOffers::Item PlayerOffers::GetSeasonPassOffer() const {
    if (!_data.offers) return nullptr;
    // Searches the server's offers directly, since the lists hold only offers that are active and
    // can be bought.
    for (const auto& [id, offer] : _data.offers->Value())
        if (offer->IsOfType("SeasonPass")) return std::make_shared<Offer>(offer);
    return nullptr;
}

std::vector<PlayerOffers::Item> PlayerOffers::GetShopSpecialOffers(bool includeFeatured) {
    std::vector<Item> offers;
    for (OffersOfKind* const kind : {&specialOffers, &flashOffers, &chainOffers})
        std::ranges::move(kind->Get(), std::back_inserter(offers));
    // Being stable, the sort keeps offers of equal price in the order special, flash, chain.
    std::ranges::stable_sort(offers, {}, &Offer::Price);
    if (!includeFeatured) std::erase_if(offers, [](const Item& offer) { return offer->IsFeatured(); });
    return offers;
}

std::vector<PlayerOffers::Item> PlayerOffers::GetFeaturedOffers() {
    std::vector<Item> offers = GetShopSpecialOffers(true);
    std::erase_if(offers, [](const Item& offer) { return !offer->IsFeatured(); });
    return offers;
}

bool PlayerOffers::IsSomethingNew() {
    return gemOffers.IsSomethingNew() || energyOffers.IsSomethingNew() || flashOffers.IsSomethingNew() ||
           specialOffers.IsSomethingNew() || chainOffers.IsSomethingNew();
}

void PlayerOffers::MarkAsSeenAll() {
    gemOffers.MarkAsSeenAll();
    energyOffers.MarkAsSeenAll();
    flashOffers.MarkAsSeenAll();
    specialOffers.MarkAsSeenAll();
    chainOffers.MarkAsSeenAll();
    // Raised after all five lists are marked, so that listeners don't find some of them still new.
    if (_eventsHub) _eventsHub->Rise(std::make_shared<model::SeenOffersUpdatedEventData>());
}

void PlayerOffers::OnEvent(const model::ShopPromotions& promotions) {
    // An empty update leaves the last stored promotions in place.
    if (!promotions.Value().IsEmpty()) _localDataManager.shopPromotions.Set(promotions.Value());
}

}  // namespace game
