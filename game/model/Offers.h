#pragma once

#include "framework/databinding/NodeOf.h"
#include "framework/databinding/Primitive.h"
#include "game/model/NodesById.h"

namespace game::model {

class OfferReward : public framework::NodeOf<OfferReward> {
public:
    static void Describe(framework::NodeTable& table);

    std::int64_t energy = 0;
    std::int64_t gems = 0;
    std::int64_t skin = 0;
    std::int64_t skin2 = 0;
    std::int64_t skin3 = 0;
    std::int64_t skin4 = 0;
    std::int64_t amount1 = 0;
    std::int64_t amount2 = 0;
    std::int64_t amount3 = 0;
    std::int64_t amount4 = 0;
    std::int32_t isPass = 0;
};

/// Something that the player can buy, or take for free.
class Offer : public framework::NodeOf<Offer> {
public:
    static void Describe(framework::NodeTable& table);

    /// Empty if the server hasn't sent a type.
    std::string_view Type() const { return type && type->Value() ? std::string_view(*type->Value()) : ""; }
    bool IsOfType(std::string_view name) const { return Type() == name; }
    /// Whether this is a promotion, which either replaces another offer or is an offer of its own.
    bool IsPromo() const { return IsOfType("PromoSeasonAll") || IsOfType("PromoRandomOne"); }
    bool IsFeatured() const { return ValueOf(featured) > 0; }
    bool IsActive(std::int64_t currentTimestamp) const;
    bool CanBeBought() const;
    bool ShowPromoPopup() const { return ValueOf(_isPromoPopup) > 0; }
    bool HideRewardsOnFlashPopup() const { return ValueOf(_hideRewardsOnFlashPopup) > 0; }

    /// The key in `Offers`.
    std::int32_t id = 0;
    framework::Leaf<std::uint64_t> backgroundAssetId;
    framework::Leaf<std::uint64_t> foregroundAssetId;
    framework::Leaf<std::uint64_t> homeAssetId;
    framework::Leaf<std::uint64_t> popupAssetId;
    framework::Leaf<framework::Text> productId;
    framework::Leaf<std::int32_t> price;
    std::shared_ptr<OfferReward> reward;
    framework::Leaf<framework::Text> text1;
    framework::Leaf<std::uint32_t> subId;
    framework::Leaf<framework::Text> type;
    framework::Leaf<std::int32_t> boughtCount;
    /// 0 or less if the offer doesn't end.
    framework::Leaf<std::int64_t> expiredTime;
    /// 0 or less if there is no limit.
    framework::Leaf<std::int32_t> buyLimit;
    /// The id of the offer that this one is compared with; 0 for none. Gem packs and promotions also take
    /// that offer's place in the shop.
    framework::Leaf<std::int64_t> replaceId;
    framework::Leaf<std::int32_t> featured;
    /// The shop's pictures for three or more special offers, for two, and for one. Paid gem packs always use
    /// the first, and featured offers the last.
    framework::Leaf<std::uint64_t> assetSmallId;
    framework::Leaf<std::uint64_t> assetMediumId;
    framework::Leaf<std::uint64_t> assetBigId;
    /// The tag of a text that explains the offer.
    framework::Leaf<framework::Text> qmarkTag;

private:
    framework::Leaf<std::int32_t> _isPromoPopup;
    framework::Leaf<std::int32_t> _hideRewardsOnFlashPopup;
};

class Offers : public NodesById<Offer, std::int32_t> {};

}  // namespace game::model
