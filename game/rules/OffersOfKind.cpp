/*
 * Filters the server's offers down to the active, buyable ones that the `_kind` predicate accepts.
 * `Build` reads `_data.offers` without a null check, so `GetSource` must have returned a non-null
 * source first.
 */
#include "game/rules/OffersOfKind.h"

#include "game/model/Root.h"

namespace game {

OffersOfKind::OffersOfKind(Kind kind, const model::Root& data, SeenOffers& seenOffers,
                           framework::EventsHub* eventsHub)
    : OffersCache(data, seenOffers, eventsHub), _kind(kind) {
    if (eventsHub) eventsHub->Subscribe<model::Offers>(this);
}

const framework::Bridge* OffersOfKind::GetSource() const {
    return _data.offers && !_data.offers->Value().IsEmpty() ? _data.offers.get() : nullptr;
}

OffersOfKind::Items OffersOfKind::Build(std::int64_t now) const {
    Items items;
    for (const auto& [id, offer] : _data.offers->Value())
        if (IsOfKind(*offer) && offer->IsActive(now) && offer->CanBeBought())
            items.Set(id, std::make_shared<Offer>(offer, GetOfferToReplace(*offer)));
    return items;
}

std::shared_ptr<model::Offer> OffersOfKind::GetOfferToReplace(const model::Offer& offer) const {
    // An id of 0 means that nothing is replaced. An id outside 32 bits gives null, because the
    // cast would turn 4294967297 into 1 and find an unrelated offer.
    const std::int64_t id = ValueOf(offer.replaceId);
    return id != 0 && std::in_range<std::int32_t>(id) ? _data.offers->Get(static_cast<std::int32_t>(id))
                                                      : nullptr;
}

}  // namespace game
