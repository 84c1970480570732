#pragma once

#include "game/model/Shop.h"
#include "game/rules/OffersCache.h"

namespace game {

/// Energy for gems, as the shop shows it.
struct ShopProduct {
    std::int64_t EndTimestamp() const { return endTimestamp; }
    bool IsActive(std::int64_t now) const { return endTimestamp <= 0 || now < endTimestamp; }

    std::shared_ptr<const model::StaticShopProduct> product;
    /// Whose place this promotion takes, or null.
    std::shared_ptr<const model::StaticShopProduct> replacedProduct;
    /// Of the promotion, 0 without one.
    std::int64_t endTimestamp = 0;
};

/// The products of the energy shop. A promotion shows only while it runs, and then hides what it replaces.
class EnergyOffers final : public OffersCache<ShopProduct>,
                           public framework::IEventListener<model::StaticShops>,
                           public framework::IEventListener<model::ShopPromotions> {
public:
    EnergyOffers(const model::Root& data, LocalDataManager& localDataManager,
                 framework::EventsHub* eventsHub);

    /// The first that is running, or null.
    Item GetPromoOffer();

    void OnEvent(const model::StaticShops&) override { ClearCache(); }
    void OnEvent(const model::ShopPromotions&) override { ClearCache(); }

protected:
    const framework::Bridge* GetSource() const override;
    Items Build(std::int64_t now) const override;
    bool IsBasicOffer(const ShopProduct& product) const override { return !product.replacedProduct; }

private:
    std::shared_ptr<model::StaticShopProduct> GetProductToReplace(std::int64_t id) const;

    /// By product: the server may have told of them in an earlier run.
    LocalDataManager::Setting<framework::OrderedMap<std::int64_t, std::int64_t>>& _promotionEnds;
};

}  // namespace game
