#pragma once

#include <string>
#include <utility>
#include <vector>

namespace framework {

/// A purchase that the server has confirmed, as analytics services receive it. Texts are empty if the store
/// doesn't provide them.
struct AnalyticsPurchaseEvent {
    /// In whole units of the currency, such as 4.99.
    double amount = 0;
    /// The ISO code of the currency.
    std::string currency;
    std::string itemId;
    std::string itemType;
    std::string cartType;
    std::string receipt;
    std::string signature;
    std::vector<std::pair<std::string, std::string>> parameters;
};

}  // namespace framework
