#pragma once

#include <string>

namespace framework {

/// A product as the platform's store reports it. Texts are empty where the store says nothing.
struct StoreProduct {
    /// The full one, which begins with the app's own name.
    std::string id;
    std::string name;
    std::string description;
    /// In whole units of the currency, such as "4.99".
    std::string simplifiedPrice;
    std::string currencySymbol;
    std::string currencyCode;
    /// What players see: written as in their country, with the currency.
    std::string formattedPrice;
    std::string countryCode;

    /// One line for each member.
    std::string ToString() const;
};

}  // namespace framework
