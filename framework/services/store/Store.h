#pragma once

#include <map>

#include "framework/services/store/IStoreDelegate.h"
#include "framework/services/store/PlatformStore.h"
#include "framework/services/store/ProductIds.h"
#include "framework/services/store/TransactionDataCollector.h"

namespace framework {

/// Handles purchases from the tap on an offer to the server's decision, and records their progress in a
/// journal.
class Store final : public IStoreClient, public std::enable_shared_from_this<Store> {
public:
    /// Registers the store as an `IStoreClient` service. The delegate must remove this service before the
    /// delegate itself is destroyed.
    static void Create(ServiceLocator& services, IStoreDelegate& storeDelegate, IAnalyticsService* analytics);
    Store(ServiceLocator& services, IStoreDelegate& storeDelegate, IAnalyticsService* analytics);

    WeakEvent<>& InitializedEvent() override { return _initializedEvent; }
    std::optional<StoreProduct> GetProduct(std::string_view productId) const override;

    void Initialize() override;
    void CheckUnverifiedTransactions() override;
    bool HasUnconfirmedPurchases() const override {
        return !_platformStore.NotConfirmedTransactions().empty();
    }
    void ConfirmAllTransactions() override;
    void Buy(std::shared_ptr<const IOffer> offer, PaymentCallback onPaymentStatus) override;

    bool SendVerificationRequest() const override { return _platformStore.sendVerificationRequest; }
    void SetSendVerificationRequest(bool isOn) override { _platformStore.sendVerificationRequest = isOn; }
    bool UseFakeBuy() const override { return _useFakeBuy; }
    void SetUseFakeBuy(bool isOn) override { _useFakeBuy = isOn; }
    std::string CountryCode() const override;

private:
    /// The latest purchase that the player has started. Forgotten once the server has decided about it, or if
    /// it fails before the player has paid.
    struct CurrentPurchase {
        std::string productId;
        PaymentCallback onPaymentStatusOnce;
        /// Empty until the player has paid.
        std::string transactionId;
    };

    PlatformStore::Callbacks MakeCallbacks();
    void BuyFake(std::shared_ptr<const IOffer> offer, PaymentCallback onPaymentStatus);
    void BuyAtStore(std::shared_ptr<const IOffer> offer, const std::string& productId,
                    PaymentCallback onPaymentStatus);
    void OnBought(const platform::Purchase& purchase, const platform::Product* product);
    void OnPurchaseFailed(const std::string& productId);
    void BuyVerification(const std::string& transactionId, std::string transactionData);
    /// `requestedTransactionId` is the transaction that the server was asked to verify. A status that
    /// contains no transactions refers to it.
    void OnTransactionResult(const IPaymentStatus& status, const std::string& requestedTransactionId);
    /// Converts the server's transaction ids to order ids. Ids that match no purchase stay unchanged.
    void ReplaceWithOrderIds(std::vector<ConfirmedTransaction>& confirmed, std::vector<std::string>& refused,
                             const std::string& requestedTransactionId);
    bool IsUnconfirmed(const std::string& transactionId) const;
    bool IsOfCurrentPurchase(const std::vector<ConfirmedTransaction>& confirmed,
                             const std::vector<std::string>& refused,
                             const std::string& requestedTransactionId) const;

    const std::unique_ptr<ILogger> _logger;
    IStoreDelegate& _delegate;
    const ProductIds _productIds;
    TransactionDataCollector _journal;
    PlatformStore _platformStore;
    WeakEvent<> _initializedEvent;
    std::optional<CurrentPurchase> _current;
    /// Maps each id that the server may use for a purchase to the purchase's order id. Contains the purchases
    /// that the store has reported in this run. Confirmed ones stay in the map, so that a repeated status
    /// isn't taken for another purchase.
    std::map<std::string, std::string> _orderIds;
    bool _hasCheckedUnverified = false;
    bool _useFakeBuy = DeviceInfo::IsEditor;
};

}  // namespace framework
