#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "framework/services/store/IOffer.h"
#include "game/model/ItemConfigs.h"
#include "game/model/Offers.h"

namespace game {

/// An offer as screens and the store see it. When the server withdraws an offer, its node is emptied and
/// would look like a free offer without an end. This class then behaves as if there were no offer.
class Offer final : public framework::IOffer {
public:
    explicit Offer(std::shared_ptr<const model::Offer> data,
                   std::shared_ptr<const model::Offer> replacedOffer = {})
        : _data(std::move(data)), _replacedOffer(std::move(replacedOffer)) {}

    /// Null if the offer no longer exists.
    const model::Offer* Data() const { return _data && _data->id != 0 ? _data.get() : nullptr; }
    /// The offer that this one is compared with, or null. Gem packs and promotions also take its place in the
    /// shop.
    const std::shared_ptr<const model::Offer>& ReplacedOffer() const { return _replacedOffer; }

    bool IsFree() const override { return Data() && Price() == 0; }
    std::int32_t Id() const override { return Data() ? _data->id : 0; }
    std::uint32_t SubId() const override { return Get(&model::Offer::subId); }
    std::string StoreProductId() const override { return Get(&model::Offer::productId).value_or(""); }
    /// Always empty, because offers have no names.
    std::string Name() const override { return {}; }
    std::int32_t Price() const override { return Get(&model::Offer::price); }
    framework::Text Type() const override { return Get(&model::Offer::type); }
    std::uint64_t GraphicAssetId() const override { return Get(&model::Offer::backgroundAssetId); }
    std::uint64_t ForegroundAssetId() const { return Get(&model::Offer::foregroundAssetId); }
    std::uint64_t HomeAssetId() const { return Get(&model::Offer::homeAssetId); }
    std::uint64_t PopupAssetId() const { return Get(&model::Offer::popupAssetId); }
    std::int64_t EndTimestamp() const { return Get(&model::Offer::expiredTime); }
    bool IsFeatured() const { return Get(&model::Offer::featured) > 0; }

    bool IsActive(std::int64_t currentTimestamp) const;
    bool CanBeBought() const;
    model::ItemConfigs GetRewards() const;
    model::ItemConfigs GetSkinRewards() const;
    /// Returns the offer's picture for the shop: the big one if `offersAmount` is 1, the medium one if it is
    /// 2, otherwise the small one.
    std::uint64_t GetShopImage(int offersAmount) const;

private:
    template <class TValue>
    TValue Get(framework::Leaf<TValue> model::Offer::*leaf) const {
        return Data() ? ValueOf((*_data).*leaf) : TValue();
    }

    std::shared_ptr<const model::Offer> _data;
    std::shared_ptr<const model::Offer> _replacedOffer;
};

}  // namespace game
