#pragma once

#include <functional>
#include <memory>
#include <string>

#include "framework/services/store/IStoreClient.h"

namespace framework {

class StoreSettings;

/// The game's side of purchases: sends the requests to the server, and shows the player progress and errors.
class IStoreDelegate {
public:
    using PaymentCallback = IStoreClient::PaymentCallback;

    virtual ~IStoreDelegate() = default;

    virtual const StoreSettings& Settings() const = 0;
    /// The player has to wait between these two calls.
    virtual void OnTransactionStart() = 0;
    virtual void OnTransactionEnd() = 0;

    /// Tells the server that the next purchase of the offer's product belongs to this offer.
    virtual void AddPendingTransaction(std::shared_ptr<const IOffer> offer,
                                       std::function<void(bool success)> onFinish) = 0;
    /// Asks the server to verify a purchase. `transactionData` contains the receipt, which is a secret: never
    /// log it.
    virtual void BuyVerification(std::string transactionData, PaymentCallback verificationStatus) = 0;
    virtual void OnCannotVerifyTransaction() = 0;

    virtual void ClaimFreeOffer(std::shared_ptr<const IOffer> offer, PaymentCallback onFinish) = 0;
    /// Delivers the offer without the platform's store. For developers only.
    virtual void SendFakeBuyRequest(std::shared_ptr<const IOffer> offer, PaymentCallback onStatus) = 0;
};

}  // namespace framework
