/*
 * Checks the arguments of purchases and sends them to the server, which decides on each of them.
 * Receipts, pending transactions and the list of offers pass the callback straight to the request,
 * while free offers, shop products and chests tie it to the node that the result changes. How
 * unusable arguments end differs between the methods, so callers can't rely on `onFinish` in every
 * case.
 */
#include "game/actions/ShopActions.h"

#include "game/actions/Gameplay.h"
#include "game/model/Chests.h"
#include "game/model/Player.h"
#include "game/network/Requests.h"

namespace game {

void ShopActions::VerifyAndroidTransaction(std::string_view transactionData, ResultCallback onFinish) {
    // An empty receipt only leaves a warning in the log. `onFinish` isn't called.
    if (transactionData.empty()) return LogWarning("null android transaction data");
    Send(Requests::OfferAndroidVerify(transactionData), std::move(onFinish));
}

void ShopActions::VerifyIOSTransaction(std::string_view transactionData, ResultCallback onFinish) {
    if (transactionData.empty()) return LogWarning("null ios transaction data");
    Send(Requests::OfferIOSVerify(transactionData), std::move(onFinish));
}

void ShopActions::AddPendingTransaction(std::string_view productId, std::uint32_t subId,
                                        ResultCallback onFinished) {
    if (productId.empty()) return LogWarning("null pending transaction to add");
    Send(Requests::OfferAddPendingMessage(productId, subId), std::move(onFinished));
}

void ShopActions::DownloadOffers(ResultCallback onFinish) {
    Send(Requests::OfferGetOffersMessage(), std::move(onFinish));
}

void ShopActions::BuyFreeOffer(std::int64_t offerId, ResultCallback onFinish) {
    // Ids of 0 or less are ignored without a warning, and `onFinish` isn't called.
    if (offerId > 0)
        Send(Requests::BuyFreeOfferMessage(offerId),
             _gameplay.With(&model::Root::player, std::move(onFinish)));
}

void ShopActions::FakeBuyOffer(std::int32_t offerId, ResultCallback onFinish) {
    // Uses the message of the developer console: offer 42 is sent as "buyoffer 42".
    Send(Requests::PlayerConsoleMessage("buyoffer " + std::to_string(offerId)), std::move(onFinish));
}

void ShopActions::BuyShopProduct(std::int64_t productId, ResultCallback onFinish) {
    // Only 0 is turned away here. The callback gets false before this method returns, so the
    // caller must be ready for that.
    if (productId == 0) {
        LogWarning("cannot buy shop product with id 0");
        return Call(onFinish, false);
    }
    Send(Requests::PlayerShopBuyMessage(productId),
         _gameplay.With(&model::Root::player, std::move(onFinish)));
}

void ShopActions::OpenChest(std::int64_t chestId, std::int32_t amount, bool usingKey,
                            ResultCallback onFinish) {
    // How long to wait for a chest's contents after the server has accepted the request: they may arrive
    // separately.
    constexpr float SECONDS_FOR_CONTENTS = 5;
    Send(Requests::OpenChestMessage(chestId, amount, usingKey),
         _gameplay.With(&model::Root::chestResult, std::move(onFinish), SECONDS_FOR_CONTENTS));
}

}  // namespace game
