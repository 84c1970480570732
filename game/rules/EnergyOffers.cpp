/*
 * Builds the energy shop's list from the static shop products and the promotion end times stored
 * on the device. `OffersCache` calls `Build` when a query finds no current cache, and serves later
 * queries from the result. An event for either input clears that cache, because both decide which
 * products are listed.
 */
#include "game/rules/EnergyOffers.h"

#include <algorithm>
#include <unordered_set>

#include "game/model/Root.h"

namespace game {

EnergyOffers::EnergyOffers(const model::Root& data, LocalDataManager& localDataManager,
                           framework::EventsHub* eventsHub)
    : OffersCache(data, localDataManager.seenEnergyOffers, eventsHub),
      _promotionEnds(localDataManager.shopPromotions) {
    if (!eventsHub) return;
    eventsHub->Subscribe<model::StaticShops>(this);
    eventsHub->Subscribe<model::ShopPromotions>(this);
}

EnergyOffers::Item EnergyOffers::GetPromoOffer() {
    const std::int64_t now = _data.GetServerTime();
    const auto& ends = _promotionEnds.Get();
    // An end time is exclusive: with an end of 100, the promotion still runs at 99 but not at 100.
    // `GetOffer` can still return null if the shop doesn't contain the product.
    const auto running = std::ranges::find_if(ends, [now](const auto& entry) { return now < entry.second; });
    if (running != ends.end()) return GetOffer(running->first);
    return ends.IsEmpty() ? nullptr : GetOffer(0);
}

const framework::Bridge* EnergyOffers::GetSource() const {
    // An empty shop counts as no source. `Build` relies on this check and uses `staticShops`
    // without testing it for null.
    return _data.staticShops && !_data.staticShops->Value().empty() ? _data.staticShops.get() : nullptr;
}

EnergyOffers::Items EnergyOffers::Build(std::int64_t now) const {
    Items items;
    std::unordered_set<std::int64_t> replacedIds;
    for (const auto& product : _data.staticShops->Value()) {
        const std::int64_t id = ValueOf(product->id);
        if (replacedIds.contains(id)) continue;
        ShopProduct::Product replaced;
        std::int64_t endTimestamp = 0;
        if (ValueOf(product->isPromo)) {
            const std::int64_t* const end = _promotionEnds.Get().Find(id);
            // A promotion without a stored end time is left out, just like one that has ended.
            if (!end || now >= *end) continue;
            endTimestamp = *end;
            replaced = GetProductToReplace(ValueOf(product->replaceId));
        }
        // The replaced product can come before or after its promotion. If before, it is already in
        // `items` and is removed here; if after, the check of `replacedIds` skips it.
        if (replaced) {
            const std::int64_t replacedId = ValueOf(replaced->id);
            replacedIds.insert(replacedId);
            items.Remove(replacedId);
        }
        // A promotion whose replaced product isn't found is still listed, but `IsBasicOffer` then
        // treats it as basic, so `GetNew` passes over it.
        items.Set(id, std::make_shared<ShopProduct>(product, replaced, endTimestamp));
    }
    return items;
}

std::shared_ptr<model::StaticShopProduct> EnergyOffers::GetProductToReplace(std::int64_t id) const {
    const auto& products = _data.staticShops->Value();
    const auto found = std::ranges::find_if(products, [id](const auto& p) { return ValueOf(p->id) == id; });
    return found == products.end() ? nullptr : *found;
}

}  // namespace game
