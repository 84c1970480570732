#pragma once

#include "game/actions/Actions.h"

namespace game {

/// Offers, the shop, chests, and purchases that the server has to confirm.
class ShopActions final : public Actions {
public:
    using Actions::Actions;

    /// The store's receipt. What the server thinks of it comes as `PaymentStatus`, unless it refuses to
    /// answer.
    void VerifyAndroidTransaction(std::string_view transactionData, ResultCallback onFinish = {});
    void VerifyIOSTransaction(std::string_view transactionData, ResultCallback onFinish = {});
    /// Before the store is asked, so that a purchase can be told from which offer it came.
    void AddPendingTransaction(std::string_view productId, std::uint32_t subId, ResultCallback onFinished);

    void DownloadOffers(ResultCallback onFinish = {});
    void BuyFreeOffer(std::int64_t offerId, ResultCallback onFinish);
    /// For developers: without a store.
    void FakeBuyOffer(std::int32_t offerId, ResultCallback onFinish);
    void BuyShopProduct(std::int64_t productId, ResultCallback onFinish);
    void OpenChest(std::int64_t chestId, std::int32_t amount, bool usingKey, ResultCallback onFinish = {});
};

}  // namespace game
