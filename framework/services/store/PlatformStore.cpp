/*
 * Takes a purchase from the player's request to its confirmation at the store. With verification
 * on, `OnBought` records what the store reports in `_notConfirmedTransactions`, and `Validate`
 * hands the receipt to `buyVerification`. The response must come back through
 * `OnTransactionSuccess` or `OnTransactionFails`, which end the player's wait. A purchase leaves
 * the list only when it is confirmed, so a refused one can be verified again. `Buy` works only
 * after `OnStoreReady` has found products.
 */
#include "framework/services/store/PlatformStore.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "framework/core/DeviceInfo.h"
#include "framework/core/Format.h"
#include "framework/services/analytics/AnalyticsPurchaseEvent.h"
#include "framework/services/analytics/IAnalyticsService.h"
#include "framework/services/store/Receipts.h"

namespace framework {
namespace {

using platform::PurchaseFailure;

// Null on a device without a store. Callers check for that unless the store has just called back
// or a product was found through it.
platform::IPurchases* FindPurchases() {
    return engine::Engine::Current().Find<platform::IPurchases>();
}

/// Returns the data that the server needs to verify a purchase. On iOS that is the unchanged receipt.
std::optional<std::string> GetTransactionData(const platform::Purchase& purchase) {
    if (DeviceInfo::Platform == Platform::IOS) return purchase.receipt;
    // Nothing if the receipt can't be read; `Validate` then reports that the purchase can't be
    // verified.
    return Receipts::GetVerificationObject(purchase.receipt);
}

}  // namespace

PlatformStore::PlatformStore(ILogger& logger, IAnalyticsService* analytics, Callbacks callbacks)
    : _logger(logger), _analytics(analytics), _callbacks(std::move(callbacks)) {}

PlatformStore::~PlatformStore() {
    // `Initialize` gave the store a reference to this object as its listener, so the connection
    // must end before the object is gone.
    if (auto* const purchases = FindPurchases()) purchases->Disconnect();
}

void PlatformStore::Initialize(std::vector<platform::ProductDefinition> products) {
    auto* const purchases = FindPurchases();
    if (!purchases) return _logger.Info("this device has no store");
    purchases->Connect(std::move(products), *this);
}

void PlatformStore::Buy(const std::string& productId) {
    if (!_isInitialized) return _logger.Info("cannot buy, store is not initialized");
    if (!FindProduct(productId)) return _logger.Error("product not found: " + productId);
    _logger.Info("buying " + productId);
    // The wait starts before the store is asked, so that `onTransactionEnd` can't come first, even
    // if the store answers during the call.
    _callbacks.onTransactionStart();
    // Not null here, since `FindProduct` has just found the product through the same lookup.
    FindPurchases()->Buy(productId);
}

void PlatformStore::CheckUnverifiedTransactions() {
    _logger.Info(
        SafeFormat("checking unverified transactions, count: {0}", _notConfirmedTransactions.size()));
    // Loops over a copy, because a callback in `Validate` may lead to `OnTransactionSuccess`,
    // which erases from the list and would invalidate the iterators.
    for (const platform::Purchase& purchase : std::vector(_notConfirmedTransactions)) Validate(purchase);
}

void PlatformStore::ConfirmAllTransactions() {
    auto* const purchases = FindPurchases();
    if (!purchases) return;
    _logger.Info("confirmation of all transactions");
    // The list is emptied before the first `Confirm`, so changes to it during the loop do no harm.
    // Unlike `OnTransactionSuccess`, this sends no purchase events to analytics.
    for (const platform::Purchase& purchase : std::exchange(_notConfirmedTransactions, {}))
        purchases->Confirm(purchase.transactionId);
}

void PlatformStore::OnTransactionSuccess(std::span<const ConfirmedTransaction> confirmed) {
    auto* const purchases = FindPurchases();
    for (const ConfirmedTransaction& transaction : confirmed) {
        // Search by transaction, since a product may have been bought twice.
        const auto found =
            std::ranges::find(_notConfirmedTransactions, transaction.transactionId, Receipts::GetOrderId);
        // This can happen if a purchase was verified twice and the first response has already
        // removed it. With A and C open and A and B confirmed, A is completed, B is only logged,
        // and C stays open.
        if (!purchases || found == _notConfirmedTransactions.end()) {
            _logger.Warning("the server has confirmed a purchase that isn't open: " +
                            transaction.storeProductId);
            continue;
        }
        _logger.Info("confirming " + found->productId);
        // Moved out first, because `erase` invalidates `found`. As the entry is gone before
        // `LogPurchase`, a repeated response doesn't report the same purchase to analytics again.
        const platform::Purchase purchase = std::move(*found);
        _notConfirmedTransactions.erase(found);
        purchases->Confirm(purchase.transactionId);
        LogPurchase(purchase);
    }
    // Called once per response, not per purchase, and also if `confirmed` is empty.
    _callbacks.onTransactionEnd();
}

void PlatformStore::OnTransactionFails() {
    _logger.Info("transaction fails");
    _callbacks.onTransactionEnd();
}

void PlatformStore::OnStoreReady() {
    const std::vector<platform::Product>& products = FindPurchases()->Products();
    // Stay uninitialised, so that the next login connects to the store again.
    if (products.empty()) return _logger.Warning("the store sells none of the products");
    _isInitialized = true;
    // If the store reports that it is ready again, the list is rebuilt instead of growing
    // duplicates.
    _storeProducts.clear();
    for (const platform::Product& product : products)
        _storeProducts.push_back({.id = product.definition.id,
                                  .name = product.title,
                                  .description = product.description,
                                  .simplifiedPrice = ToText(product.price),
                                  .currencyCode = product.currency,
                                  .formattedPrice = product.priceText});
    _logger.Info(SafeFormat("initialized, products: {0}", _storeProducts.size()));
    // Comes last, so that the callback can already read `Products` and call `Buy`.
    _callbacks.onInitialized();
}

void PlatformStore::OnStoreUnavailable(std::string_view reason) {
    _logger.Info(SafeFormat("Purchasing is not supported: {0}", reason));
}

void PlatformStore::OnBought(const platform::Purchase& purchase) {
    // Returns before the purchase is recorded or confirmed, so it stays open at the store.
    if (!sendVerificationRequest) {
        _logger.Info("TEST - disabled validation request sending...");
        return _callbacks.onTransactionEnd();
    }
    _logger.Info("process purchase: " + purchase.productId);
    // A purchase can arrive here again, for example from `OnPurchaseFailed`. It keeps its single
    // entry and its place in the order, but is still passed on and verified again.
    const auto isKnown = std::ranges::find(_notConfirmedTransactions, purchase.transactionId,
                                           &platform::Purchase::transactionId);
    if (isKnown == _notConfirmedTransactions.end()) _notConfirmedTransactions.push_back(purchase);
    _callbacks.onBought(purchase, FindProduct(purchase.productId));
    Validate(purchase);
}

void PlatformStore::OnPurchaseFailed(const std::string& productId, PurchaseFailure reason) {
    // If an earlier purchase of this product is still unconfirmed, the player has already paid: continue with
    // that purchase.
    const auto open = std::ranges::find(_notConfirmedTransactions, productId, &platform::Purchase::productId);
    // Passes a copy, since the callbacks in `OnBought` may lead to the entry being erased while
    // the reference is still in use. Without an open entry, even `StillUnconfirmed` is reported as
    // a failure.
    if (reason == PurchaseFailure::StillUnconfirmed && open != _notConfirmedTransactions.end())
        return OnBought(platform::Purchase(*open));
    _callbacks.onPurchaseFailed(productId);
    _callbacks.onTransactionEnd();
    const std::string details =
        SafeFormat("purchase of {0} has failed: {1}", productId, engine::EnumName(reason));
    if (reason == PurchaseFailure::InvalidSignature) return _logger.Error(details);
    if (reason == PurchaseFailure::Cancelled || reason == PurchaseFailure::Unknown)
        return _logger.Info(details);
    _logger.Warning(details);
}

void PlatformStore::Validate(const platform::Purchase& purchase) {
    _logger.Info("validating product: " + purchase.productId);
    std::optional<std::string> data = GetTransactionData(purchase);
    // Sends the id from `GetOrderId` rather than the store's transaction id, because
    // `OnTransactionSuccess` searches by the former.
    if (data && !data->empty())
        return _callbacks.buyVerification(Receipts::GetOrderId(purchase), *std::move(data));
    // Don't log the receipt: it is a secret.
    _logger.Warning("empty transaction data");
    // No request goes out, so the wait has to end here. The purchase stays in the list for a later
    // check.
    _callbacks.onCannotVerifyTransaction();
    _callbacks.onTransactionEnd();
}

void PlatformStore::LogPurchase(const platform::Purchase& purchase) const {
    const platform::Product* const product = FindProduct(purchase.productId);
    // The price and currency come from the product, so no event is sent for one that the store no
    // longer sells.
    if (!_analytics || !product) return;
    AnalyticsPurchaseEvent event{
        .amount = product->price, .currency = product->currency, .itemId = purchase.productId};
    if (DeviceInfo::Platform == Platform::Android) {
        // If the receipt can't be read, the event is still sent, without receipt and signature.
        if (auto payload = Receipts::ReadPayload(purchase.receipt)) {
            event.receipt = std::move(payload->data);
            event.signature = std::move(payload->signature);
        }
    }
    _analytics->SendPurchaseEvent(event);
}

// The result points into the store's own list, so use it at once and don't keep it.
const platform::Product* PlatformStore::FindProduct(const std::string& productId) {
    const auto* const purchases = FindPurchases();
    if (!purchases) return nullptr;
    for (const platform::Product& product : purchases->Products())
        if (product.definition.id == productId) return &product;
    return nullptr;
}

}  // namespace framework
