#pragma once

#include "framework/databinding/Array.h"
#include "framework/databinding/Map.h"
#include "framework/databinding/NodeOf.h"
#include "framework/databinding/Primitive.h"

namespace game::model {

class ShopRewards : public framework::NodeOf<ShopRewards> {
public:
    static void Describe(framework::NodeTable& table);

    std::int64_t energy = 0;
    std::uint64_t skinId = 0;
};

/// A shop product: energy that is sold for gems, sometimes together with a skin.
class StaticShopProduct : public framework::NodeOf<StaticShopProduct> {
public:
    static void Describe(framework::NodeTable& table);

    framework::Leaf<std::uint64_t> assetId;
    framework::Leaf<std::int64_t> id;
    framework::Leaf<framework::Text> name;
    framework::Leaf<std::int64_t> gemsPrice;
    framework::Leaf<framework::Text> description;
    /// Whether the product is only sold while its promotion runs.
    framework::Leaf<bool> isPromo;
    std::shared_ptr<ShopRewards> rewardses;
    framework::Leaf<std::int64_t> replaceId;
};

class StaticShops : public framework::Array<StaticShopProduct> {};

/// The end times of energy promotions by product id. Promotions that are over may remain.
class ShopPromotions : public framework::Map<std::int64_t, std::int64_t> {};

/// A purchase that the server has accepted.
class ConfirmedTransaction : public framework::NodeOf<ConfirmedTransaction> {
public:
    static void Describe(framework::NodeTable& table);

    framework::Leaf<framework::Text> transactionId;
    framework::Leaf<framework::Text> storeProductId;
    framework::Leaf<std::uint32_t> subId;
    framework::Leaf<framework::Text> price;
};

class ConfirmedTransactions : public framework::Array<ConfirmedTransaction> {};

/// The server's verdict on purchases that it was asked to check. Each response replaces the previous one:
/// lists that it doesn't contain become empty.
class PaymentStatus : public framework::NodeOf<PaymentStatus> {
public:
    static void Describe(framework::NodeTable& table);

    framework::Leaf<framework::Text> status;
    std::shared_ptr<ConfirmedTransactions> confirmedTransactions;
    std::shared_ptr<framework::Array<framework::Text>> errorTransactions;

protected:
    bool UpdateInternal(const framework::Bridge& other, bool keepDeleted) override;
};

}  // namespace game::model
