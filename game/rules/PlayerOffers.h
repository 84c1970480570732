#pragma once

#include "game/rules/EnergyOffers.h"
#include "game/rules/GemOffers.h"

namespace game {

/// Everything that the shop offers to the player except chests, by kind.
class PlayerOffers final : public framework::IEventListener<model::ShopPromotions>,
                           public framework::WeakTarget {
public:
    using Item = GemOffers::Item;

    PlayerOffers(const model::Root& data, LocalDataManager& localDataManager,
                 framework::EventsHub* eventsHub);

    /// Null if there is none. The premium pass and energy products don't count as offers here.
    Item GetOffer(std::int32_t id);
    /// Returns the offer for the premium pass, even if it has ended or has already been bought.
    Item GetSeasonPassOffer() const;
    /// Returns the special, flash and chain offers, cheapest first.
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
