#pragma once

#include "game/model/Shop.h"
#include "game/rules/OffersCache.h"

namespace game {

/// Energy for gems, as the shop shows it. When the server sends the shop again, the nodes of the old products
/// are emptied and would look like free products. `Data` then returns null.
class ShopProduct {
public:
    using Product = std::shared_ptr<const model::StaticShopProduct>;

    explicit ShopProduct(Product data, Product replacedProduct = {}, std::int64_t endTimestamp = 0)
        : _data(std::move(data)), _replacedProduct(std::move(replacedProduct)), _endTimestamp(endTimestamp) {}

    /// Null once the server has sent the shop again.
    const model::StaticShopProduct* Data() const { return GetLive(_data); }
    /// The product that this promotion replaces, or null.
    const model::StaticShopProduct* ReplacedProduct() const { return GetLive(_replacedProduct); }
    std::int64_t Id() const { return Data() ? ValueOf(_data->id) : 0; }
    /// When the promotion ends; 0 if the product isn't a promotion.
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

/// The products of the energy shop. A promotion is only included while it runs, and hides the product that it
/// replaces.
class EnergyOffers final : public OffersCache<ShopProduct>,
                           public framework::IEventListener<model::StaticShops>,
                           public framework::IEventListener<model::ShopPromotions> {
public:
    EnergyOffers(const model::Root& data, LocalDataManager& localDataManager,
                 framework::EventsHub* eventsHub);

    /// Returns the first promotion that is running, or null.
    Item GetPromoOffer();

    void OnEvent(const model::StaticShops&) override { ClearCache(); }
    void OnEvent(const model::ShopPromotions&) override { ClearCache(); }

protected:
    const framework::Bridge* GetSource() const override;
    Items Build(std::int64_t now) const override;
    bool IsBasicOffer(const ShopProduct& product) const override { return !product.ReplacedProduct(); }

private:
    std::shared_ptr<model::StaticShopProduct> GetProductToReplace(std::int64_t id) const;

    /// When the promotions end, by product id. Stored on the device, because the server may have sent this in
    /// an earlier run.
    LocalDataManager::Setting<framework::OrderedMap<std::int64_t, std::int64_t>>& _promotionEnds;
};

}  // namespace game
