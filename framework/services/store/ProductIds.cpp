/*
 * Builds full product ids from a bundle id that is cleaned of outer dots once, so that joining
 * with "." never doubles a dot there.
 */
#include "framework/services/store/ProductIds.h"

#include "framework/core/DeviceInfo.h"
#include "framework/services/store/StoreSettings.h"

namespace framework {
namespace {

std::string_view WithoutDots(std::string_view text) {
    while (text.starts_with('.')) text.remove_prefix(1);
    while (text.ends_with('.')) text.remove_suffix(1);
    return text;
}

const std::string& BundleIdOfPlatform(const StoreSettings& settings) {
    return DeviceInfo::Platform == Platform::IOS ? settings.iosBundleId : settings.androidBundleId;
}

}  // namespace

ProductIds::ProductIds(const StoreSettings& settings)
    : ProductIds(BundleIdOfPlatform(settings),
                 DeviceInfo::IsProdBuild ? std::string_view() : settings.devSuffix) {}

// `_bundleId` must stay declared before `_storeBundleId`, which is built from it.
ProductIds::ProductIds(std::string_view bundleId, std::string_view devSuffix)
    : _bundleId(WithoutDots(bundleId)), _storeBundleId(_bundleId + std::string(devSuffix)) {}

std::string ProductIds::GetFullProductId(std::string_view id) const {
    // The longer bundle id is tried first. With "com.game" and the suffix ".dev",
    // "com.game.dev.gems" stays unchanged; the other order would give "com.game.dev.dev.gems".
    for (const std::string& bundle : {_storeBundleId, _bundleId}) {
        const std::string start = bundle + ".";
        if (id.starts_with(start)) return _storeBundleId + "." + std::string(id.substr(start.size()));
    }
    return _storeBundleId + "." + std::string(id);
}

}  // namespace framework
