#pragma once

#include <string>
#include <vector>

#include "engine/data/Descriptor.h"
#include "platform/store/IPurchases.h"

namespace framework {

/// The products that the game sells for money, and the app's ids in the stores.
class StoreSettings {
public:
    struct ProductData {
        static void Describe(engine::Descriptor<ProductData>& d);

        /// The short id, without the app's bundle id.
        std::string id;
        platform::ProductType type = platform::ProductType::Consumable;
    };

    static void Describe(engine::Descriptor<StoreSettings>& d);

    std::string androidBundleId;
    std::string iosBundleId;
    /// Added to the bundle id in builds for developers.
    std::string devSuffix = "dev";
    std::vector<ProductData> products;
};

}  // namespace framework
