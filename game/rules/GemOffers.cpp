/*
 * Selects the gem packs from all offers, pairs promotions with the packs they replace, and splits
 * the result into free daily packs and the rest. `Build` makes the list that the base class
 * caches, and the queries only filter it. When the daily reload timestamp moves forward, the seen
 * ids and the cache are dropped together.
 */
#include "game/rules/GemOffers.h"

#include <unordered_set>

#include "game/model/Player.h"
#include "game/model/Root.h"

namespace game {
namespace {

bool IsGemOffer(const model::Offer& offer) {
    return offer.IsOfType("Gem") || offer.IsOfType("DailyFree") || offer.IsPromo();
}

bool IsFreePack(const Offer& offer) {
    return offer.Data() && offer.Data()->IsOfType("DailyFree");
}

}  // namespace

GemOffers::GemOffers(const model::Root& data, SeenOffers& seenOffers, framework::EventsHub* eventsHub)
    : OffersOfKind(IsGemOffer, data, seenOffers, eventsHub) {
    if (eventsHub) eventsHub->Subscribe<model::DailyReloadTimestampChangedEventData>(this);
}

std::vector<GemOffers::Item> GemOffers::Get() {
    return GetAll([](const Offer& offer) { return !IsFreePack(offer); });
}

std::vector<GemOffers::Item> GemOffers::GetFreeOffers() {
    return GetAll(IsFreePack);
}

bool GemOffers::IsSomethingNewInFreeOffers() {
    return FindNew(IsFreePack) != nullptr;
}

bool GemOffers::IsPromoOfferAvailable() {
    return !GetAll([](const Offer& offer) { return offer.Data() && offer.Data()->IsPromo(); }).empty();
}

void GemOffers::OnEvent(const model::DailyReloadTimestampChangedEventData& arg) {
    // Only a later timestamp counts as a new day. If the previous one was 100 and the player's is
    // still 100, the seen packs are kept.
    if (!_data.player || ValueOf(_data.player->dailyReloadTimestamp) <= arg.previousReloadTimestamp) return;
    // Emptied before `ClearCache` raises its event, so that listeners who then ask for new packs
    // find none marked as seen.
    _seenOffers.Set({});
    ClearCache();
}

GemOffers::Items GemOffers::Build(std::int64_t now) const {
    Items items;
    std::unordered_set<std::int64_t> replacedIds;
    for (const auto& [id, offer] : _data.offers->Value()) {
        if (replacedIds.contains(id) || !IsOfKind(*offer) || !offer->IsActive(now)) continue;
        const auto replaced = GetOfferToReplace(*offer);
        // A promotion is only shown in place of another offer, so one without a counterpart is
        // dropped.
        if (!replaced && offer->IsPromo()) continue;
        // Suppose promotion 9 replaces pack 5. If 5 came first, it is removed from `items` here;
        // if 9 came first, 5 is skipped later through `replacedIds`.
        if (replaced && replaced->IsActive(now)) {
            replacedIds.insert(replaced->id);
            items.Remove(replaced->id);
        }
        // Free daily packs are listed even when `CanBeBought` is false; other packs aren't.
        if (offer->IsOfType("DailyFree") || offer->CanBeBought())
            items.Set(id, std::make_shared<Offer>(offer, replaced));
    }
    return items;
}

// Plain gem packs are basic, so `GetNew` skips them, while free daily packs can still be reported.
bool GemOffers::IsBasicOffer(const Offer& offer) const {
    return offer.Data() && offer.Data()->IsOfType("Gem");
}

}  // namespace game
