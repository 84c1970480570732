#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "framework/core/ICustomService.h"
#include "framework/core/WeakEvent.h"
#include "framework/services/store/IOffer.h"
#include "framework/services/store/IPaymentStatus.h"
#include "framework/services/store/StoreProduct.h"

namespace framework {

/// Sells the game's products through the platform's store, for real money. The game server decides whether a
/// purchase counts; until it has accepted one, the store keeps it and delivers it again at every start.
class IStoreClient : public ICustomService {
public:
    using PaymentCallback = std::function<void(const IPaymentStatus& status)>;

    /// Raised when the store is ready. Prices are available from then on.
    virtual WeakEvent<>& InitializedEvent() = 0;
    /// `productId` is the id in the offer. Returns nothing if the product is unknown or the store isn't
    /// ready.
    virtual std::optional<StoreProduct> GetProduct(std::string_view productId) const = 0;

    /// Connects to the platform's store. Does nothing if the store is already ready.
    virtual void Initialize() = 0;
    /// Asks the server again to verify all unconfirmed purchases. Only the first call after the store is
    /// ready has an effect.
    virtual void CheckUnverifiedTransactions() = 0;
    /// Whether the player has paid for anything that the server hasn't accepted yet.
    virtual bool HasUnconfirmedPurchases() const = 0;
    /// Confirms all purchases at the store, whatever the server says about them.
    virtual void ConfirmAllTransactions() = 0;

    /// `onPaymentStatus` receives the server's response for this purchase. It isn't called if the player
    /// cancels, or if the purchase fails before the server is asked.
    virtual void Buy(std::shared_ptr<const IOffer> offer, PaymentCallback onPaymentStatus) = 0;

    /// Whether the server is asked to verify purchases. Tests turn this off to keep purchases open at the
    /// store.
    virtual bool SendVerificationRequest() const = 0;
    virtual void SetSendVerificationRequest(bool isOn) = 0;
    /// Whether offers are delivered without a purchase at the store. For developers only.
    virtual bool UseFakeBuy() const = 0;
    virtual void SetUseFakeBuy(bool isOn) = 0;

    /// The country of the player's store account; empty if it isn't known. At present it is never known.
    virtual std::string CountryCode() const = 0;
};

}  // namespace framework
