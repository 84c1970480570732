#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/data/EnumNames.h"

namespace platform {

enum class ProductType { Consumable, NonConsumable, Subscription };

struct ProductDefinition {
    /// The product's full id in the store.
    std::string id;
    ProductType type = ProductType::Consumable;
};

/// A product as the store offers it to this player.
struct Product {
    ProductDefinition definition;
    std::string title;
    std::string description;
    /// In the currency's main unit, such as 4.99 dollars.
    double price = 0;
    /// The ISO code, such as "EUR".
    std::string currency;
    /// The price with its currency, formatted for the player's country.
    std::string priceText;
};

/// Something that the player has paid for.
struct Purchase {
    /// The id in the product's definition.
    std::string productId;
    /// The store's unique id for this purchase. It stays the same whenever the purchase is reported again.
    std::string transactionId;
    /// The proof of payment, which the game server checks. Never log it. On iOS it is the app's receipt. On
    /// Android it is JSON that contains the exact text that the store has signed. That text contains
    /// "orderId", "productId", "purchaseTime" and "purchaseToken". The simulated store uses the same format,
    /// but signs only these four values:
    ///
    ///     {"Payload": "{\"json\": \"{\\\"orderId\\\": ...}\", \"signature\": \"...\"}"}
    std::string receipt;
};

enum class PurchaseFailure {
    /// Also used for a payment that will take days.
    Unknown,
    Cancelled,
    Declined,
    Unavailable,
    UnknownProduct,
    /// The product has already been paid for, but the game hasn't confirmed the purchase yet.
    StillUnconfirmed,
    InvalidSignature
};

/// Receives events from the store. They must arrive on the main thread and never during a call to the store;
/// `engine::Engine::Post` ensures both, and waits while a paused phone runs no frames.
class IPurchaseListener {
public:
    virtual ~IPurchaseListener() = default;

    /// `Products` now returns the products that the store knows. If there are none, or if the store is
    /// unavailable, the game connects again at a later login.
    virtual void OnStoreReady() = 0;
    virtual void OnStoreUnavailable(std::string_view reason) = 0;
    /// Called when the player has paid after `Buy`, and after each `OnStoreReady` for every unconfirmed
    /// purchase, including those from earlier runs. May be called more than once for the same purchase.
    virtual void OnBought(const Purchase& purchase) = 0;
    virtual void OnPurchaseFailed(const std::string& productId, PurchaseFailure reason) = 0;
};

/// Purchases in the store from which the game was installed. Available through `Engine::Find`. Use it on the
/// main thread.
class IPurchases {
public:
    virtual ~IPurchases() = default;

    /// Requests these products from the store, which responds with `OnStoreReady` or `OnStoreUnavailable`.
    /// May be called again, even before the response: the latest listener then receives the events. If the
    /// connection is lost later, restoring it is up to the implementation.
    virtual void Connect(std::vector<ProductDefinition> products, IPurchaseListener& listener) = 0;
    /// Stops calling the listener. Later purchases are reported to the next one.
    virtual void Disconnect() = 0;

    /// The products that the store knows. Empty until the first `OnStoreReady`, and replaced just before each
    /// later one.
    virtual const std::vector<Product>& Products() const = 0;
    /// Opens the store's window, in which the player decides and pays. The game covers its own screen
    /// meanwhile and removes the cover only after `OnBought` or `OnPurchaseFailed`, so always call one of
    /// them after the window has closed. If a payment succeeds after it was reported as failed, call
    /// `OnBought` then.
    virtual void Buy(const std::string& productId) = 0;
    /// Tells the store that the player has received the product. The store then stops reporting the purchase,
    /// and sells a consumable again. If confirming fails, `OnBought` is called again after the next
    /// `Connect`.
    virtual void Confirm(const std::string& transactionId) = 0;
};

}  // namespace platform

template <>
struct engine::EnumNames<platform::ProductType> {
    using Type = platform::ProductType;
    static constexpr std::pair<std::string_view, Type> VALUES[] = {{"Consumable", Type::Consumable},
                                                                   {"NonConsumable", Type::NonConsumable},
                                                                   {"Subscription", Type::Subscription}};
};

template <>
struct engine::EnumNames<platform::PurchaseFailure> {
    using Failure = platform::PurchaseFailure;
    static constexpr std::pair<std::string_view, Failure> VALUES[] = {
        {"Unknown", Failure::Unknown},
        {"Cancelled", Failure::Cancelled},
        {"Declined", Failure::Declined},
        {"Unavailable", Failure::Unavailable},
        {"UnknownProduct", Failure::UnknownProduct},
        {"StillUnconfirmed", Failure::StillUnconfirmed},
        {"InvalidSignature", Failure::InvalidSignature}};
};
