#pragma once

#include <string>
#include <vector>

#include "engine/data/Descriptor.h"
#include "platform/store/IPurchases.h"

namespace framework {

/// What the game sells for money.
class StoreSettings {
public:
    struct ProductData {
        static void Describe(engine::Descriptor<ProductData>& d);

        /// Without the app's name.
        std::string id;
        platform::ProductType type = platform::ProductType::Consumable;
    };

    static void Describe(engine::Descriptor<StoreSettings>& d);

    /// The names under which the stores know the app.
    std::string androidBundleId;
    std::string iosBundleId;
    /// Ends the name of the app that developers test with.
    std::string devSuffix = "dev";
    std::vector<ProductData> products;
};

}  // namespace framework
