#pragma once

#include "game/model/Events.h"
#include "game/rules/OffersOfKind.h"

namespace game {

/// Packs of gems: those to buy, the daily free ones, and promotions, each of which takes the place of a pack.
class GemOffers final : public OffersOfKind,
                        public framework::IEventListener<model::DailyReloadTimestampChangedEventData> {
public:
    GemOffers(const model::Root& data, SeenOffers& seenOffers, framework::EventsHub* eventsHub);

    /// Those to buy.
    std::vector<Item> Get() override;
    std::vector<Item> GetFreeOffers();
    bool IsSomethingNewInFreeOffers();
    bool IsPromoOfferAvailable();

    using OffersOfKind::OnEvent;
    /// Each day all are new again.
    void OnEvent(const model::DailyReloadTimestampChangedEventData& arg) override;

protected:
    Items Build(std::int64_t now) const override;
    bool IsBasicOffer(const Offer& offer) const override;
};

}  // namespace game
