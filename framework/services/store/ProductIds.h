#pragma once

#include <string>
#include <string_view>

namespace framework {

class StoreSettings;

/// Turns short product ids into those that the platform's store knows: the app's name comes first. Builds for
/// developers are an app of their own there.
class ProductIds {
public:
    explicit ProductIds(const StoreSettings& settings);
    ProductIds(std::string_view bundleId, std::string_view devSuffix);

    /// An id that has the name already keeps it.
    std::string GetFullProductId(std::string_view id) const;

private:
    std::string _bundleId;
    /// The same as `_bundleId` in builds for players.
    std::string _storeBundleId;
};

}  // namespace framework
