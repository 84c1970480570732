/*
 * Binds the keys of shop products, their rewards and payment results to fields. Only the payment
 * status changes how an update works: it empties itself first, so that nothing from an earlier
 * response mixes with the new one.
 */
#include "game/model/Shop.h"

namespace game::model {

void ShopRewards::Describe(framework::NodeTable& table) {
    table.Add("en", &ShopRewards::energy);
    table.Add("skin", &ShopRewards::skinId);
}

void StaticShopProduct::Describe(framework::NodeTable& table) {
    table.Add("i1", &StaticShopProduct::assetId);
    table.Add("id", &StaticShopProduct::id);
    table.Add("n", &StaticShopProduct::name);
    table.Add("pr", &StaticShopProduct::gemsPrice);
    table.Add("t1", &StaticShopProduct::description);
    table.Add("is_promo", &StaticShopProduct::isPromo);
    table.Add("rewards", &StaticShopProduct::rewardses);
    table.Add("repl", &StaticShopProduct::replaceId);
}

void ConfirmedTransaction::Describe(framework::NodeTable& table) {
    table.Add("trans_id", &ConfirmedTransaction::transactionId);
    table.Add("prod_id", &ConfirmedTransaction::storeProductId);
    table.Add("sub_id", &ConfirmedTransaction::subId);
    table.Add("price", &ConfirmedTransaction::price);
}

void PaymentStatus::Describe(framework::NodeTable& table) {
    table.Add("status", &PaymentStatus::status);
    table.Add("confirmed_transactions", &PaymentStatus::confirmedTransactions);
    table.Add("error_transactions", &PaymentStatus::errorTransactions);
}

bool PaymentStatus::UpdateInternal(const framework::Bridge& other, bool keepDeleted) {
    // The order matters: clearing after the base update would discard the data that has just
    // arrived. It happens whatever `keepDeleted` says.
    Clear();
    return NodeOf::UpdateInternal(other, keepDeleted);
}

}  // namespace game::model
