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

/// Keeps what was bought open at the platform's store until the game server has accepted it, and hands its
/// receipt out to be checked.
class PlatformStore final : private platform::IPurchaseListener {
public:
    struct Callbacks {
        std::function<void()> onInitialized;
        std::function<void()> onTransactionStart;
        std::function<void()> onTransactionEnd;
        /// Also for what was bought in an earlier run. The product is null when it isn't sold any more.
        std::function<void(const platform::Purchase& purchase, const platform::Product* product)> onBought;
        std::function<void(const std::string& productId)> onPurchaseFailed;
        std::function<void(const std::string& transactionId, std::string transactionData)> buyVerification;
        std::function<void()> onCannotVerifyTransaction;
    };

    /// There may be nobody to tell of purchases.
    PlatformStore(ILogger& logger, IAnalyticsService* analytics, Callbacks callbacks);
    ~PlatformStore() override;

    void Initialize(std::vector<platform::ProductDefinition> products);
    bool IsInitialized() const { return _isInitialized; }
    const std::vector<StoreProduct>& Products() const { return _storeProducts; }

    void Buy(const std::string& productId);
    /// Has the server check again all that isn't confirmed.
    void CheckUnverifiedTransactions();
    /// Without asking anybody.
    void ConfirmAllTransactions();
    /// The oldest first.
    const std::vector<platform::Purchase>& NotConfirmedTransactions() const {
        return _notConfirmedTransactions;
    }

    /// The server's answers, with order numbers. Each ends the purchase for the player.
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
