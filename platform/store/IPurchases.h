#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/data/EnumNames.h"

namespace platform {

enum class ProductType { Consumable, NonConsumable, Subscription };

struct ProductDefinition {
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
    std::string productId;
    std::string transactionId;
    /// What the game's server checks. Nobody else may see it.
    std::string receipt;
};

enum class PurchaseFailure {
    Unknown,
    Cancelled,
    Declined,
    Unavailable,
    UnknownProduct,
    /// It was bought before and has to be confirmed first.
    StillUnconfirmed,
    InvalidSignature
};

/// Hears from the store, on the main thread.
class IPurchaseListener {
public:
    virtual ~IPurchaseListener() = default;

    virtual void OnStoreReady() = 0;
    virtual void OnStoreUnavailable(std::string_view reason) = 0;
    /// Comes again in every run, until the purchase is confirmed.
    virtual void OnBought(const Purchase& purchase) = 0;
    virtual void OnPurchaseFailed(const std::string& productId, PurchaseFailure reason) = 0;
};

/// Purchases through the store that the game came from. Found through the engine; for the main thread. The
/// listener hears of everything later than the call that brought it about.
class IPurchases {
public:
    virtual ~IPurchases() = default;

    /// Asks the store for these products, and then for all that was bought and not confirmed.
    virtual void Connect(std::vector<ProductDefinition> products, IPurchaseListener& listener) = 0;
    /// What comes from now on waits for the next listener.
    virtual void Disconnect() = 0;

    /// Those that the store knows; none before it is ready.
    virtual const std::vector<Product>& Products() const = 0;
    /// Lets the player decide and pay.
    virtual void Buy(const std::string& productId) = 0;
    /// Tells the store that the player has what they paid for.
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
