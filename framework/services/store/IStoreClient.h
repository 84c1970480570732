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

    /// Prices are known from now on.
    virtual WeakEvent<>& InitializedEvent() = 0;
    /// By the id that an offer has. Nothing when it is unknown or the store isn't ready.
    virtual std::optional<StoreProduct> GetProduct(std::string_view productId) const = 0;

    /// Does nothing once the store is ready.
    virtual void Initialize() = 0;
    /// Asks the server again about all that was bought and not confirmed; once in each run.
    virtual void CheckUnverifiedTransactions() = 0;
    /// Closes all that was bought, whatever the server thinks of it.
    virtual void ConfirmAllTransactions() = 0;

    /// The callback gets what the server says of this purchase. It isn't called when the player changes their
    /// mind or the purchase fails before that.
    virtual void Buy(std::shared_ptr<const IOffer> offer, PaymentCallback onPaymentStatus) = 0;

    /// Off for developers who want purchases to stay open at the store.
    virtual bool SendVerificationRequest() const = 0;
    virtual void SetSendVerificationRequest(bool isOn) = 0;
    /// On for developers who want to have what an offer holds without a store.
    virtual bool UseFakeBuy() const = 0;
    virtual void SetUseFakeBuy(bool isOn) = 0;

    /// Of the player's account there; empty when it isn't known.
    virtual std::string CountryCode() const = 0;
};

}  // namespace framework
