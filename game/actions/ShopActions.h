#pragma once

#include "game/actions/Actions.h"

namespace game {

/// Offers, the shop, chests, and purchases that the server has to confirm.
class ShopActions final : public Actions {
public:
    using Actions::Actions;

    /// Both send the store's receipt. The server's verdict arrives as `PaymentStatus`, unless it refuses the
    /// request.
    void VerifyAndroidTransaction(std::string_view transactionData, ResultCallback onFinish = {});
    void VerifyIOSTransaction(std::string_view transactionData, ResultCallback onFinish = {});
    /// Call this before the purchase in the store, so that the purchase can be assigned to its offer.
    void AddPendingTransaction(std::string_view productId, std::uint32_t subId, ResultCallback onFinished);

    void DownloadOffers(ResultCallback onFinish = {});
    void BuyFreeOffer(std::int64_t offerId, ResultCallback onFinish);
    /// For developers: buys an offer without the store.
    void FakeBuyOffer(std::int32_t offerId, ResultCallback onFinish);
    void BuyShopProduct(std::int64_t productId, ResultCallback onFinish);
    void OpenChest(std::int64_t chestId, std::int32_t amount, bool usingKey, ResultCallback onFinish = {});
};

}  // namespace game
