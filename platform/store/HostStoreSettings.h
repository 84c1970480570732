#pragma once

#include <string>
#include <vector>

#include "engine/data/Descriptor.h"

namespace platform {

/// The simulated store's products, currency and receipt key.
class HostStoreSettings {
public:
    struct ProductData {
        static void Describe(engine::Descriptor<ProductData>& d);

        /// The product's id, without the app's package name in front of it.
        std::string id;
        std::string title;
        std::string description;
        double price = 0;
    };

    static void Describe(engine::Descriptor<HostStoreSettings>& d);

    /// The package names of all apps that sell these products.
    std::vector<std::string> apps;
    std::vector<ProductData> products;
    std::string currency = "USD";
    std::string currencySymbol = "$";
    /// How long the simulated player takes to pay.
    float dialogSeconds = 1;
    /// The key that signs the receipts. The game server must have the same one.
    std::string receiptKey;
};

}  // namespace platform
