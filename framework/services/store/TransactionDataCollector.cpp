/*
 * Follows a purchase through two lists. SetTransaction puts a record in `_clicked`, which exists
 * only in memory. Payment moves it to `_saved`, which is backed by the file, and gives it the
 * order id by which verification later finds it. Acceptance deletes the record, while refusal only
 * marks it. Callers use Flush when a change must be on disk before they go on.
 */
#include "framework/services/store/TransactionDataCollector.h"

#include "framework/core/Crypto.h"
#include "framework/core/Format.h"
#include "framework/services/store/Receipts.h"

namespace framework {

// `_saved` is built on `_file`, so `_file` must stay declared first.
TransactionDataCollector::TransactionDataCollector(ServiceLocator& services, ILogger& logger)
    : _services(services),
      _logger(logger),
      _file(services, "VorlithPayments", "transactions.dat"),
      _saved(_file, "saved_transaction_data", std::nullopt) {}

void TransactionDataCollector::SetTransaction(const IOffer& offer, const std::string& productId) {
    // Remove an earlier attempt that never got a result from the store.
    CancelTransaction(productId);
    TransactionEventData record;
    record.eventName = "product_buy";
    record.boughtId = GenerateTransactionHash(offer);
    record.offerId = std::to_string(offer.Id());
    record.offerName = offer.Name();
    record.offerPrice = std::to_string(offer.Price());
    record.offerType = offer.Type();
    record.offerGraphicAssetId = offer.GraphicAssetId();
    record.subId = offer.SubId();
    record.storeProductId = productId;
    record.state = TransactionState::Clicked;
    _clicked.push_back(std::move(record));
}

void TransactionDataCollector::UpdateTransactionDataAfterPurchase(const platform::Purchase& purchase,
                                                                  const platform::Product* product) {
    const auto clicked =
        std::ranges::find(_clicked, purchase.productId, &TransactionEventData::storeProductId);
    if (clicked == _clicked.end()) return _logger.Info("bought in an earlier run: " + purchase.productId);
    TransactionEventData record = std::move(*clicked);
    _clicked.erase(clicked);
    record.eventName = "payment";
    record.offerGraphicAssetId = 0;
    if (product) {
        record.localPrice = ToText(product->price);
        record.localCurrency = product->currency;
    }
    record.transactionId = Receipts::GetOrderId(purchase);
    record.status = "auth";
    // Clicked and Bought give 2 | 8 = 10. If the server refuses the purchase later, Rejected and
    // Failed make it 10 | 32 | 128 = 170.
    record.state = record.state | TransactionState::Bought;
    _saved.Modify([&](Records& records) {
        // A second attempt to buy a product can return the same transaction again, if it was paid but never
        // delivered.
        std::erase_if(records, [&](const auto& r) { return r.transactionId == record.transactionId; });
        records.push_back(std::move(record));
    });
}

void TransactionDataCollector::CancelTransaction(const std::string& productId) {
    std::erase_if(_clicked, [&](const auto& record) { return record.storeProductId == productId; });
}

void TransactionDataCollector::UpdateTransactionDataAfterVerification(std::string_view transactionId,
                                                                      bool isAccepted) {
    const auto isThis = [&](const auto& record) { return record.transactionId == transactionId; };
    // Nothing may have been saved yet, so test for that before searching. This check also
    // guarantees that the search for a refused record below finds one and can be dereferenced.
    if (!_saved.Get() || std::ranges::none_of(*_saved.Get(), isThis))
        return _logger.Info("transaction not found in the journal");
    _saved.Modify([&](Records& records) {
        if (isAccepted) {
            std::erase_if(records, isThis);
            return;
        }
        TransactionEventData& record = *std::ranges::find_if(records, isThis);
        record.eventName = "payment";
        record.status = "rejected";
        record.storeMessage.reset();
        record.state = record.state | TransactionState::Rejected | TransactionState::Failed;
    });
}

std::string TransactionDataCollector::GenerateTransactionHash(const IOffer& offer) const {
    // The time counts whole seconds, so two attempts at the same offer on one device within the
    // same second get the same id.
    return Crypto::GenerateMd5(SafeFormat("{0}{1}{2}", _services.DeviceInfo().DeviceId(), offer.Id(),
                                          _services.UnixTimeProvider().GetUnixTimeSeconds()));
}

}  // namespace framework
