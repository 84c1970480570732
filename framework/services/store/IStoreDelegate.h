#pragma once

#include <functional>
#include <memory>
#include <string>

#include "framework/services/store/IStoreClient.h"

namespace framework {

class StoreSettings;

/// The game's part in selling: it knows the server and the player.
class IStoreDelegate {
public:
    using PaymentCallback = IStoreClient::PaymentCallback;

    virtual ~IStoreDelegate() = default;

    virtual const StoreSettings& Settings() const = 0;
    /// Between these two the player waits.
    virtual void OnTransactionStart() = 0;
    virtual void OnTransactionEnd() = 0;

    /// Tells the server from which offer the next purchase of its product comes.
    virtual void AddPendingTransaction(std::shared_ptr<const IOffer> offer,
                                       std::function<void(bool success)> onFinish) = 0;
    /// Lets the server check a receipt, which nobody else may see.
    virtual void BuyVerification(std::string transactionData, PaymentCallback verificationStatus) = 0;
    virtual void OnCannotVerifyTransaction() = 0;

    virtual void ClaimFreeOffer(std::shared_ptr<const IOffer> offer, PaymentCallback onFinish) = 0;
    /// For developers: without a store.
    virtual void SendFakeBuyRequest(std::shared_ptr<const IOffer> offer, PaymentCallback onStatus) = 0;
};

}  // namespace framework
