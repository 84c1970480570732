#pragma once

#include <string>
#include <utility>
#include <vector>

namespace framework {

/// A purchase that the server has confirmed, as analytics services receive it. Some of the strings may be
/// empty.
struct AnalyticsPurchaseEvent {
    /// In the currency's main unit, such as 4.99 dollars.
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
