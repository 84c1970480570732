#pragma once

#include "game/model/Events.h"
#include "game/rules/OffersOfKind.h"

namespace game {

/// Packs of gems: those for sale, the free daily ones, and promotions, each of which replaces a pack.
class GemOffers final : public OffersOfKind,
                        public framework::IEventListener<model::DailyReloadTimestampChangedEventData> {
public:
    GemOffers(const model::Root& data, SeenOffers& seenOffers, framework::EventsHub* eventsHub);

    /// Returns all packs except the free daily ones.
    std::vector<Item> Get() override;
    std::vector<Item> GetFreeOffers();
    bool IsSomethingNewInFreeOffers();
    bool IsPromoOfferAvailable();

    using OffersOfKind::OnEvent;
    /// On a new day, forgets which packs the player has seen.
    void OnEvent(const model::DailyReloadTimestampChangedEventData& arg) override;

protected:
    Items Build(std::int64_t now) const override;
    bool IsBasicOffer(const Offer& offer) const override;
};

}  // namespace game
