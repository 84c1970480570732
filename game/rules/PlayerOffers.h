#pragma once

#include "game/rules/EnergyOffers.h"
#include "game/rules/GemOffers.h"

namespace game {

/// All that the shop has for the player, by kind.
class PlayerOffers final : public framework::IEventListener<model::ShopPromotions>,
                           public framework::WeakTarget {
public:
    using Item = GemOffers::Item;

    PlayerOffers(const model::Root& data, LocalDataManager& localDataManager,
                 framework::EventsHub* eventsHub);

    /// Null when there is none. Energy products are not offers.
    Item GetOffer(std::int32_t id);
    /// The premium pass, also one that is over or was bought.
    Item GetSeasonPassOffer() const;
    /// Special, flash and chain offers, the cheapest first.
    std::vector<Item> GetShopSpecialOffers(bool includeFeatured);
    std::vector<Item> GetFeaturedOffers();

    bool IsSomethingNew();
    void MarkAsSeenAll();

    void OnEvent(const model::ShopPromotions& promotions) override;

    GemOffers gemOffers;
    EnergyOffers energyOffers;
    OffersOfKind flashOffers;
    OffersOfKind specialOffers;
    OffersOfKind chainOffers;

private:
    const model::Root& _data;
    LocalDataManager& _localDataManager;
    framework::EventsHub* const _eventsHub;
};

}  // namespace game
