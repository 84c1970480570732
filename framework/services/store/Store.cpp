/*
 * Takes a purchase from the player's request to the server's verdict. Buy registers a pending
 * transaction through the delegate and then starts the payment. The platform store answers through
 * callbacks: OnBought records the paid order, and BuyVerification sends its data to the server.
 * OnTransactionResult turns the server's ids into order ids, updates the journal, and tells the
 * platform store whether to confirm. `_current` holds the player's callback between these steps,
 * and `_orderIds` links the ids of the store and the server, so both depend on OnBought running
 * before the status arrives.
 */
#include "framework/services/store/Store.h"

#include "framework/core/Format.h"
#include "framework/core/KnownSecrets.h"
#include "framework/core/StringExtensions.h"
#include "framework/services/store/Receipts.h"
#include "framework/services/store/StoreSettings.h"

namespace framework {

void Store::Create(ServiceLocator& services, IStoreDelegate& storeDelegate, IAnalyticsService* analytics) {
    // Shared ownership is required: the asynchronous callbacks lock `weak_from_this()`, which
    // stays empty for an object that no shared_ptr owns, and BuyAtStore would then return without
    // buying.
    services.AddService<IStoreClient>(std::make_shared<Store>(services, storeDelegate, analytics));
}

// Members are initialized in the order of their declaration, so `_logger` must stay declared
// before `_journal` and `_platformStore`, which receive a reference to it.
Store::Store(ServiceLocator& services, IStoreDelegate& storeDelegate, IAnalyticsService* analytics)
    : _logger(services.Logger().GetWrapper("STORE")),
      _delegate(storeDelegate),
      _productIds(storeDelegate.Settings()),
      _journal(services, *_logger),
      _platformStore(*_logger, analytics, MakeCallbacks()) {}

std::optional<StoreProduct> Store::GetProduct(std::string_view productId) const {
    const auto& products = _platformStore.Products();
    const auto found =
        std::ranges::find(products, _productIds.GetFullProductId(productId), &StoreProduct::id);
    return found == products.end() ? std::nullopt : std::optional(*found);
}

void Store::Initialize() {
    if (_platformStore.IsInitialized()) return;
    _logger->Info("initialize");
    std::vector<platform::ProductDefinition> products;
    for (const StoreSettings::ProductData& product : _delegate.Settings().products)
        products.push_back({_productIds.GetFullProductId(product.id), product.type});
    _platformStore.Initialize(std::move(products));
}

void Store::CheckUnverifiedTransactions() {
    // The order of the two conditions matters: a call that comes before there are products returns
    // without setting the flag, so it doesn't use up the one check allowed per run.
    if (_platformStore.Products().empty() || std::exchange(_hasCheckedUnverified, true)) return;
    _platformStore.CheckUnverifiedTransactions();
}

void Store::Buy(std::shared_ptr<const IOffer> offer, PaymentCallback onPaymentStatus) {
    if (!offer) return _logger->Warning("cannot buy null offer");
    const std::string productId = _productIds.GetFullProductId(offer->StoreProductId());
    _logger->Info(
        SafeFormat("buying offer id:{0} product_id:{1} sub_id:{2}", offer->Id(), productId, offer->SubId()));
    // Free offers are handled first, so they go to the delegate even while fake buying is on.
    // Neither of these two paths sets `_current` or adds a journal record.
    if (offer->IsFree()) return _delegate.ClaimFreeOffer(std::move(offer), std::move(onPaymentStatus));
    if (_useFakeBuy) return BuyFake(std::move(offer), std::move(onPaymentStatus));
    BuyAtStore(std::move(offer), productId, std::move(onPaymentStatus));
}

void Store::ConfirmAllTransactions() {
    // Accepts each open purchase without asking the server. Passing true removes its record from
    // the journal, and a purchase without a record is only logged.
    for (const platform::Purchase& purchase : _platformStore.NotConfirmedTransactions())
        _journal.UpdateTransactionDataAfterVerification(Receipts::GetOrderId(purchase), true);
    _journal.Flush();
    _platformStore.ConfirmAllTransactions();
}

std::string Store::CountryCode() const {
    const auto& products = _platformStore.Products();
    return products.empty() ? "" : products.front().countryCode;
}

// The callbacks capture `this` because the constructor calls this function before any shared_ptr
// owns the object, when `weak_from_this()` would still be empty. They are handed to a member, and
// must not run until construction has finished.
PlatformStore::Callbacks Store::MakeCallbacks() {
    return {.onInitialized = [this] { _initializedEvent.Raise(); },
            .onTransactionStart = [this] { _delegate.OnTransactionStart(); },
            .onTransactionEnd = [this] { _delegate.OnTransactionEnd(); },
            .onBought = [this](const auto& purchase, const auto* product) { OnBought(purchase, product); },
            .onPurchaseFailed = [this](const std::string& productId) { OnPurchaseFailed(productId); },
            .buyVerification = [this](const std::string& id,
                                      std::string data) { BuyVerification(id, std::move(data)); },
            .onCannotVerifyTransaction = [this] { _delegate.OnCannotVerifyTransaction(); }};
}

void Store::BuyFake(std::shared_ptr<const IOffer> offer, PaymentCallback onPaymentStatus) {
    _delegate.OnTransactionStart();
    _delegate.SendFakeBuyRequest(
        std::move(offer),
        [weak = weak_from_this(), onPaymentStatus = std::move(onPaymentStatus)](const auto& status) {
            // The end is reported before the caller's callback runs, and only if this object still
            // exists. The caller gets the status in either case.
            if (const auto self = weak.lock()) self->_delegate.OnTransactionEnd();
            if (onPaymentStatus) onPaymentStatus(status);
        });
}

void Store::BuyAtStore(std::shared_ptr<const IOffer> offer, const std::string& productId,
                       PaymentCallback onPaymentStatus) {
    // The delegate may answer after this function has returned, so the lambda holds its own
    // copies. This includes `productId`: capturing a reference parameter with `=` copies the
    // string.
    _delegate.AddPendingTransaction(offer, [=, weak = weak_from_this()](bool success) {
        const auto self = weak.lock();
        if (!self) return;
        if (!success) return self->_logger->Error("cannot add pending transaction, cannot buy");
        // Both the current purchase and the journal record must exist before the payment starts,
        // because OnBought looks up the product in each. A new purchase replaces the previous one
        // here, along with its callback.
        self->_current = {productId, onPaymentStatus, {}};
        self->_journal.SetTransaction(*offer, productId);
        self->_platformStore.Buy(productId);
    });
}

void Store::OnBought(const platform::Purchase& purchase, const platform::Product* product) {
    // Keep the token out of the log, where it could appear as the purchase's id: servers may use it as one,
    // and it may replace a missing order id.
    KnownSecrets::Add(Receipts::GetToken(purchase));
    const std::string orderId = Receipts::GetOrderId(purchase);
    for (std::string& id : Receipts::GetAllIds(purchase)) _orderIds[std::move(id)] = orderId;
    // A non-empty transaction id marks the current purchase as paid. From now on OnPurchaseFailed
    // keeps it, and a status can match it. A purchase of another product leaves it alone.
    if (_current && _current->productId == purchase.productId) _current->transactionId = orderId;
    _journal.UpdateTransactionDataAfterPurchase(purchase, product);
    _journal.Flush();
}

void Store::OnPurchaseFailed(const std::string& productId) {
    // Keep a purchase that has been paid: the failure may be that of a second attempt to buy the same
    // product.
    if (_current && _current->productId == productId && _current->transactionId.empty()) _current.reset();
    // Affects only a record that still waits for payment. A paid one has already moved to the file
    // and stays there.
    _journal.CancelTransaction(productId);
}

void Store::BuyVerification(const std::string& transactionId, std::string transactionData) {
    _logger->Info(SafeFormat("buy verification, data size: {0}", transactionData.size()));
    _delegate.BuyVerification(std::move(transactionData),
                              [weak = weak_from_this(), transactionId](const auto& status) {
                                  if (const auto self = weak.lock())
                                      self->OnTransactionResult(status, transactionId);
                              });
}

void Store::OnTransactionResult(const IPaymentStatus& status, const std::string& requestedTransactionId) {
    // These are copies, since their ids are about to be replaced. The player's callback below
    // still receives the status with the server's own ids.
    std::vector<ConfirmedTransaction> confirmed = status.ConfirmedTransactions();
    std::vector<std::string> refused = status.ErrorTransactions();
    ReplaceWithOrderIds(confirmed, refused, requestedTransactionId);
    std::vector<std::string> products;
    for (const ConfirmedTransaction& transaction : confirmed) {
        _journal.UpdateTransactionDataAfterVerification(transaction.transactionId, true);
        products.push_back(_productIds.GetFullProductId(transaction.storeProductId));
    }
    for (const std::string& id : refused) _journal.UpdateTransactionDataAfterVerification(id, false);
    // Write the journal before confirming anything: the store never reports a confirmed purchase again, so a
    // record that is still in the file would stay there forever.
    _journal.Flush();
    _logger->Info(SafeFormat("transaction result:{0}\nconfirmed:{1}\nerror:{2}",
                             engine::EnumName(status.Result()), StringExtensions::Join(products, ";"),
                             StringExtensions::Join(refused, ";")));

    // True implies that `_current` is set and paid, so a failure reported during the switch can't
    // reset it before it is used below.
    const bool isOfCurrentPurchase = IsOfCurrentPurchase(confirmed, refused, requestedTransactionId);
    switch (status.Result()) {
        case PaymentTransactionResult::Ok:
            _platformStore.OnTransactionSuccess(confirmed);
            break;
        // Closes all open purchases, including those that the status doesn't name.
        case PaymentTransactionResult::FixAll:
            ConfirmAllTransactions();
            _delegate.OnTransactionEnd();
            break;
        case PaymentTransactionResult::Unknown:
            _logger->Error("unknown transaction status");
            [[fallthrough]];
        default:
            // Warn if the purchase is still open and the status names no orders at all: the server may not
            // know this one. If the server has refused it, the log entry above already contains its id.
            if (confirmed.empty() && refused.empty() && IsUnconfirmed(requestedTransactionId))
                _logger->Warning("purchase not delivered, order: " + requestedTransactionId);
            _platformStore.OnTransactionFails();
    }
    if (!isOfCurrentPurchase) return;
    // Take the callback out and clear `_current` before calling it: the callback may start another
    // purchase, and a later reset would wipe that one.
    const PaymentCallback onPaymentStatus = std::move(_current->onPaymentStatusOnce);
    _current.reset();
    if (onPaymentStatus) onPaymentStatus(status);
}

// Works in two passes, exact matches first and guesses second. Suppose orders A and B are open for
// the same product, B was requested, and the server confirms "77" for that product. B is moved to
// the front, so "77" becomes B and the pair is remembered. If the same status comes again, "77"
// leads straight to B, even if B is no longer open.
void Store::ReplaceWithOrderIds(std::vector<ConfirmedTransaction>& confirmed,
                                std::vector<std::string>& refused,
                                const std::string& requestedTransactionId) {
    std::vector<platform::Purchase> remaining = _platformStore.NotConfirmedTransactions();
    const auto isRequested = [&](const auto& purchase) {
        return Receipts::GetOrderId(purchase) == requestedTransactionId;
    };
    std::ranges::stable_partition(remaining, isRequested);
    const auto replaceKnownId = [&](std::string& id) {
        const auto orderId = _orderIds.find(id);
        if (orderId == _orderIds.end()) return;
        id = orderId->second;
        // A purchase that has been matched exactly must not be available for guessing, or an
        // unknown id could claim it too.
        std::erase_if(remaining, [&](const auto& purchase) { return Receipts::GetOrderId(purchase) == id; });
    };
    for (ConfirmedTransaction& transaction : confirmed) {
        // Give transactions without an id a fixed one: the server may send the same status twice, before its
        // reply and with it, and both must match the same purchase.
        if (transaction.transactionId.empty())
            transaction.transactionId = requestedTransactionId + "/" + transaction.storeProductId;
        // For a request "A1" and a product "gems", an empty id has become "A1/gems" by now. It is
        // found here only if an earlier status has already been matched.
        replaceKnownId(transaction.transactionId);
    }
    for (std::string& id : refused) replaceKnownId(id);

    // The other ids are the server's own. Guess which of the remaining purchases they mean.
    const auto guess = [&](std::string& id, const auto& isMeant) {
        const auto meant = std::ranges::find_if(remaining, isMeant);
        if (_orderIds.contains(id) || meant == remaining.end()) return;
        const std::string number = std::exchange(id, Receipts::GetOrderId(*meant));
        // A refused id can still be empty here. Remembering it would tie every later empty id to
        // this purchase.
        if (!number.empty()) _orderIds[number] = id;
        // Each purchase is used once, so two confirmed transactions for one product get two
        // different orders.
        remaining.erase(meant);
    };
    for (ConfirmedTransaction& transaction : confirmed)
        guess(transaction.transactionId,
              [productId = _productIds.GetFullProductId(transaction.storeProductId)](const auto& purchase) {
                  return purchase.productId == productId;
              });
    // Refused ids carry no product, so the requested purchase is the only possible guess. If a
    // confirmed transaction has already taken it, the id stays as it is.
    for (std::string& id : refused) guess(id, isRequested);
}

bool Store::IsUnconfirmed(const std::string& transactionId) const {
    // The two iterators come from separate calls, so this relies on both calls returning a
    // reference to the same list.
    return std::ranges::find(_platformStore.NotConfirmedTransactions(), transactionId,
                             Receipts::GetOrderId) != _platformStore.NotConfirmedTransactions().end();
}

// Expects lists that ReplaceWithOrderIds has already converted, since it compares order ids. If
// the current order is B and the status names only A, the result is false, even if B was the one
// requested.
bool Store::IsOfCurrentPurchase(const std::vector<ConfirmedTransaction>& confirmed,
                                const std::vector<std::string>& refused,
                                const std::string& requestedTransactionId) const {
    // If the player hasn't paid yet, the status is for another purchase, such as one from an earlier run.
    if (!_current || _current->transactionId.empty()) return false;
    const std::string& id = _current->transactionId;
    if (confirmed.empty() && refused.empty()) return id == requestedTransactionId;
    return std::ranges::find(confirmed, id, &ConfirmedTransaction::transactionId) != confirmed.end() ||
           std::ranges::find(refused, id) != refused.end();
}

}  // namespace framework
