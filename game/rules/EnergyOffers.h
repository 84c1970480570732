#pragma once

#include "game/model/Shop.h"
#include "game/rules/OffersCache.h"

namespace game {

/// Energy for gems, as the shop shows it. After the server has sent its shop anew, one that was kept reads as
/// no product at all: its node is emptied, and would else pass for free.
class ShopProduct {
public:
    using Product = std::shared_ptr<const model::StaticShopProduct>;

    explicit ShopProduct(Product data, Product replacedProduct = {}, std::int64_t endTimestamp = 0)
        : _data(std::move(data)), _replacedProduct(std::move(replacedProduct)), _endTimestamp(endTimestamp) {}

    /// Null when there is none any more.
    const model::StaticShopProduct* Data() const { return GetLive(_data); }
    /// Whose place this promotion takes, or null.
    const model::StaticShopProduct* ReplacedProduct() const { return GetLive(_replacedProduct); }
    std::int64_t Id() const { return Data() ? ValueOf(_data->id) : 0; }
    /// Of the promotion, 0 without one.
    std::int64_t EndTimestamp() const { return _endTimestamp; }
    bool IsActive(std::int64_t now) const { return Data() && (_endTimestamp <= 0 || now < _endTimestamp); }

private:
    static const model::StaticShopProduct* GetLive(const Product& product) {
        return product && ValueOf(product->id) != 0 ? product.get() : nullptr;
    }

    Product _data;
    Product _replacedProduct;
    std::int64_t _endTimestamp;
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
    bool IsBasicOffer(const ShopProduct& product) const override { return !product.ReplacedProduct(); }

private:
    std::shared_ptr<model::StaticShopProduct> GetProductToReplace(std::int64_t id) const;

    /// By product: the server may have told of them in an earlier run.
    LocalDataManager::Setting<framework::OrderedMap<std::int64_t, std::int64_t>>& _promotionEnds;
};

}  // namespace game
