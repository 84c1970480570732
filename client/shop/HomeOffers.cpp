/*
 * Chooses the offers for the home screen and fills the slots with them. Refresh collects the
 * special offers, adds at most one gem offer of each of two promotion types, and keeps the first
 * two by end time. Without gameplay, the list is empty.
 */
#include "client/shop/HomeOffers.h"

#include <algorithm>

#include "client/core/GameServices.h"
#include "client/shop/HomeOfferSlot.h"
#include "game/actions/Gameplay.h"
#include "game/rules/PlayerOffers.h"

namespace client {
namespace {

using Items = std::vector<game::PlayerOffers::Item>;

constexpr std::size_t MOST_OFFERS_AT_HOME = 2;

Items FindOffers(game::PlayerOffers& offers) {
    Items items = offers.GetShopSpecialOffers(true);
    Items gems = offers.gemOffers.Get();
    // Sorted first so that the search below finds the offer of each type that ends soonest.
    std::ranges::stable_sort(gems, {}, &game::Offer::EndTimestamp);
    for (const std::string_view type : {"PromoRandomOne", "PromoSeasonAll"}) {
        const auto found = std::ranges::find_if(
            gems, [type](const auto& offer) { return offer->Data() && offer->Data()->IsOfType(type); });
        if (found != gems.end()) items.push_back(*found);
    }
    // Ends of 900, 300 and 500 leave the offers with 300 and 500. For equal ends, special offers
    // stay ahead of gem promotions.
    std::ranges::stable_sort(items, {}, &game::Offer::EndTimestamp);
    // The minimum keeps resize from lengthening a short list with null offers, which the slot's
    // Setup would dereference.
    items.resize(std::min(items.size(), MOST_OFFERS_AT_HOME));
    return items;
}

}  // namespace

void HomeOffers::Refresh() {
    auto* const game = GameServices::Gameplay();
    _slots->RebuildSlots<HomeOfferSlot>(game ? FindOffers(game->PlayerOffers()) : Items(),
                                        [](HomeOfferSlot& slot, const auto& offer) { slot.Setup(offer); });
}

}  // namespace client
