#pragma once

#include <functional>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "framework/core/ILogger.h"
#include "framework/services/store/IPaymentStatus.h"
#include "framework/services/store/StoreProduct.h"
#include "platform/store/IPurchases.h"

namespace framework {

class IAnalyticsService;

/// Buys products at the platform's store, and passes on their receipts for verification. Purchases stay open
/// at the store until the game server has accepted them.
class PlatformStore final : private platform::IPurchaseListener {
public:
    struct Callbacks {
        std::function<void()> onInitialized;
        std::function<void()> onTransactionStart;
        std::function<void()> onTransactionEnd;
        /// Called for each unconfirmed purchase, including those from earlier runs, and possibly more than
        /// once. `product` is null if the store no longer sells it.
        std::function<void(const platform::Purchase& purchase, const platform::Product* product)> onBought;
        std::function<void(const std::string& productId)> onPurchaseFailed;
        std::function<void(const std::string& transactionId, std::string transactionData)> buyVerification;
        std::function<void()> onCannotVerifyTransaction;
    };

    /// `analytics` may be null.
    PlatformStore(ILogger& logger, IAnalyticsService* analytics, Callbacks callbacks);
    ~PlatformStore() override;

    void Initialize(std::vector<platform::ProductDefinition> products);
    bool IsInitialized() const { return _isInitialized; }
    const std::vector<StoreProduct>& Products() const { return _storeProducts; }

    void Buy(const std::string& productId);
    /// Asks the server again to verify all unconfirmed purchases.
    void CheckUnverifiedTransactions();
    /// Confirms all purchases without asking the server.
    void ConfirmAllTransactions();
    /// In the order in which the store first reported them.
    const std::vector<platform::Purchase>& NotConfirmedTransactions() const {
        return _notConfirmedTransactions;
    }

    /// These two functions handle the server's response to a verification request, and call
    /// `onTransactionEnd`. Transactions in `confirmed` must have the ids that `Receipts::GetOrderId` returns.
    void OnTransactionSuccess(std::span<const ConfirmedTransaction> confirmed);
    void OnTransactionFails();

    bool sendVerificationRequest = true;

private:
    void OnStoreReady() override;
    void OnStoreUnavailable(std::string_view reason) override;
    void OnBought(const platform::Purchase& purchase) override;
    void OnPurchaseFailed(const std::string& productId, platform::PurchaseFailure reason) override;

    void Validate(const platform::Purchase& purchase);
    void LogPurchase(const platform::Purchase& purchase) const;
    static const platform::Product* FindProduct(const std::string& productId);

    ILogger& _logger;
    IAnalyticsService* const _analytics;
    const Callbacks _callbacks;
    bool _isInitialized = false;
    std::vector<StoreProduct> _storeProducts;
    std::vector<platform::Purchase> _notConfirmedTransactions;
};

}  // namespace framework
