#pragma once

#include <string>
#include <string_view>

namespace framework {

class StoreSettings;

/// Converts short product ids to the full ids in the platform's store, which start with the app's bundle id.
/// Builds for developers are a separate app there.
class ProductIds {
public:
    explicit ProductIds(const StoreSettings& settings);
    ProductIds(std::string_view bundleId, std::string_view devSuffix);

    /// An id that already starts with the bundle id doesn't get another one.
    std::string GetFullProductId(std::string_view id) const;

private:
    std::string _bundleId;
    /// The same as `_bundleId` in builds for players, and with a suffix in builds for developers.
    std::string _storeBundleId;
};

}  // namespace framework
