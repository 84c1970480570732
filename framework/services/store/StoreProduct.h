#pragma once

#include <string>

namespace framework {

/// A product as the platform's store reports it. Strings are empty if the store doesn't provide them.
struct StoreProduct {
    /// The full id, which starts with the app's bundle id.
    std::string id;
    std::string name;
    std::string description;
    /// In the currency's main unit, such as "4.99" for dollars.
    std::string simplifiedPrice;
    std::string currencySymbol;
    std::string currencyCode;
    /// The price that players see, with the currency and in the format of their country.
    std::string formattedPrice;
    std::string countryCode;

    /// Returns one line per member.
    std::string ToString() const;
};

}  // namespace framework
