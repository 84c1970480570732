#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/data/EnumNames.h"

namespace platform {

enum class ProductType { Consumable, NonConsumable, Subscription };

struct ProductDefinition {
    /// The whole id under which the store sells it.
    std::string id;
    ProductType type = ProductType::Consumable;
};

/// A product as the player's store sells it.
struct Product {
    ProductDefinition definition;
    std::string title;
    std::string description;
    /// In whole units of the currency, such as 4.99.
    double price = 0;
    /// By its ISO code.
    std::string currency;
    /// Written as in the player's country.
    std::string priceText;
};

/// Something that the player has paid for.
struct Purchase {
    /// That of the definition.
    std::string productId;
    /// Whatever the store knows this one purchase by: the same whenever it is told, and never another's.
    std::string transactionId;
    /// What the game's server checks, and nothing for a log. On iOS the app's receipt. Elsewhere JSON with
    /// exactly the text that the store has signed, and which names "orderId", "productId", "purchaseTime" and
    /// "purchaseToken":
    ///
    ///     {"Payload": "{\"json\": \"{\\\"orderId\\\": ...}\", \"signature\": \"...\"}"}
    std::string receipt;
};

enum class PurchaseFailure {
    /// Also for a payment that will take days.
    Unknown,
    Cancelled,
    Declined,
    Unavailable,
    UnknownProduct,
    /// It is paid already, and the game has yet to confirm that.
    StillUnconfirmed,
    InvalidSignature
};

/// Hears from the store on the main thread, and never within a call to the store. `engine::Engine::Post`
/// leads there, and waits while the game sleeps.
class IPurchaseListener {
public:
    virtual ~IPurchaseListener() = default;

    /// `Products` has those that the store knows. If there are none, or there is no store, the game connects
    /// again at a later login.
    virtual void OnStoreReady() = 0;
    virtual void OnStoreUnavailable(std::string_view reason) = 0;
    /// After `Buy`, and after each `OnStoreReady` for all that isn't confirmed, whatever run has bought it.
    /// It may come more than once.
    virtual void OnBought(const Purchase& purchase) = 0;
    virtual void OnPurchaseFailed(const std::string& productId, PurchaseFailure reason) = 0;
};

/// Purchases through the store that the game came from. Found through the engine; for the main thread.
class IPurchases {
public:
    virtual ~IPurchases() = default;

    /// Asks the store for these products; `OnStoreReady` or `OnStoreUnavailable` ends that. May come again,
    /// also before that end: then the latest listener counts. A connection that gets lost afterwards is the
    /// store's own matter.
    virtual void Connect(std::vector<ProductDefinition> products, IPurchaseListener& listener) = 0;
    /// The listener hears no more. What comes from now on waits for the next one.
    virtual void Disconnect() = 0;

    /// Those that the store knows; none before it is ready. They stay until it is ready again.
    virtual const std::vector<Product>& Products() const = 0;
    /// Lets the player decide and pay. They can do nothing else meanwhile, so `OnBought` or
    /// `OnPurchaseFailed` always comes once the store's window has closed. What is paid only after a failure
    /// is bought then.
    virtual void Buy(const std::string& productId) = 0;
    /// The player has what they paid for: the store tells of the purchase no more, and sells a consumable
    /// again. If that fails, `OnBought` comes again after the next `Connect`.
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
