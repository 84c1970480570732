#pragma once

#include <string>
#include <utility>
#include <vector>

namespace framework {

/// What is told of a purchase that the server has confirmed. Texts are empty where the store says nothing.
struct AnalyticsPurchaseEvent {
    /// In whole units of the currency, such as 4.99.
    double amount = 0;
    /// By its ISO code.
    std::string currency;
    std::string itemId;
    std::string itemType;
    std::string cartType;
    std::string receipt;
    std::string signature;
    std::vector<std::pair<std::string, std::string>> parameters;
};

}  // namespace framework
