#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "framework/localdata/JsonFileLocalDataStorage.h"
#include "framework/localdata/LocalDataSetting.h"
#include "framework/services/store/IOffer.h"
#include "platform/store/IPurchases.h"

namespace framework {

/// The progress of a purchase, as flags that are added and never removed. Stored as a number.
enum class TransactionState : std::uint8_t {
    None = 0,
    Clicked = 2,
    Canceled = 4,
    Bought = 8,
    Verified = 16,
    Rejected = 32,
    Complete = 64,
    Failed = 128
};

constexpr TransactionState operator|(TransactionState a, TransactionState b) {
    return static_cast<TransactionState>(static_cast<std::uint8_t>(a) | static_cast<std::uint8_t>(b));
}

/// A purchase in the journal.
struct TransactionEventData {
    using Self = TransactionEventData;

    std::string eventName;
    /// Identifies the purchase, even before the store has given it an id.
    std::string boughtId;
    std::string offerId;
    std::string offerName;
    std::string offerPrice;
    std::optional<std::string> offerType;
    std::uint64_t offerGraphicAssetId = 0;
    std::string localPrice;
    std::string localCurrency;
    std::string transactionId;
    std::string status;
    std::optional<std::string> storeMessage;
    std::uint32_t subId = 0;
    std::string storeProductId;
    TransactionState state = TransactionState::None;

    static constexpr std::tuple MEMBERS{std::pair("EventName", &Self::eventName),
                                        std::pair("BoughtId", &Self::boughtId),
                                        std::pair("OfferId", &Self::offerId),
                                        std::pair("OfferName", &Self::offerName),
                                        std::pair("OfferPrice", &Self::offerPrice),
                                        std::pair("OfferType", &Self::offerType),
                                        std::pair("OfferGraphicAssetId", &Self::offerGraphicAssetId),
                                        std::pair("LocalPrice", &Self::localPrice),
                                        std::pair("LocalCurrency", &Self::localCurrency),
                                        std::pair("TransactionId", &Self::transactionId),
                                        std::pair("Status", &Self::status),
                                        std::pair("StoreMessage", &Self::storeMessage),
                                        std::pair("SubId", &Self::subId),
                                        std::pair("StoreProductId", &Self::storeProductId),
                                        std::pair("State", &Self::state)};
};

/// The journal of purchases. It keeps each purchase in a file from the payment until the server accepts it.
/// Purchases that the server refuses stay there. Payments that the store reports only in a later run, or
/// after reporting them as failed, aren't recorded.
class TransactionDataCollector {
public:
    TransactionDataCollector(ServiceLocator& services, ILogger& logger);

    /// Notes the offer that the player is about to pay for, until the store reports the result. Product ids
    /// in this class are the store's full ids.
    void SetTransaction(const IOffer& offer, const std::string& productId);
    /// `product` is null if the store no longer sells it.
    void UpdateTransactionDataAfterPurchase(const platform::Purchase& purchase,
                                            const platform::Product* product);
    void CancelTransaction(const std::string& productId);
    void UpdateTransactionDataAfterVerification(std::string_view transactionId, bool isAccepted);

    /// Waits until all changes have been written to the file, or until writing has failed.
    void Flush() { _file.Flush(); }

private:
    using Records = std::vector<TransactionEventData>;

    std::string GenerateTransactionHash(const IOffer& offer) const;

    ServiceLocator& _services;
    ILogger& _logger;
    /// Purchases that the player hasn't paid for yet.
    Records _clicked;
    JsonFileLocalDataStorage _file;
    LocalDataSetting<std::optional<Records>> _saved;
};

}  // namespace framework
