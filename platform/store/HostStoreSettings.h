#pragma once

#include <string>
#include <vector>

#include "engine/data/Descriptor.h"

namespace platform {

/// What the store of this computer sells.
class HostStoreSettings {
public:
    struct ProductData {
        static void Describe(engine::Descriptor<ProductData>& d);

        /// Without the app's name.
        std::string id;
        std::string title;
        std::string description;
        double price = 0;
    };

    static void Describe(engine::Descriptor<HostStoreSettings>& d);

    /// The names of all apps that sell them.
    std::vector<std::string> apps;
    std::vector<ProductData> products;
    std::string currency = "USD";
    std::string currencySymbol = "$";
    /// How long the player takes to pay.
    float dialogSeconds = 1;
    /// Signs the receipts. The game's server has the same one.
    std::string receiptKey;
};

}  // namespace platform
