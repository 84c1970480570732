#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/data/Descriptor.h"

namespace framework {

/// Limits, timeouts and retries for loading assets, read from Vorlith/AssetsConfig.
struct AssetsConfig {
    static constexpr std::string_view PATH = "Vorlith/AssetsConfig";
    /// The folder for downloaded files, in the app's storage.
    static constexpr std::string_view ASSETS_DIR = "assets";
    /// The folder in the app's storage to which the files that come with the app are copied from its package.
    static constexpr std::string_view INSTALLED_ASSETS_DIR = "assets_installed";
    /// The folder in the package with the asset files that come with the app.
    static constexpr std::string_view STREAMING_ASSETS_DIR = "bundles_included";
    /// The list of the files in `STREAMING_ASSETS_DIR`, also in the package.
    static constexpr std::string_view INCLUDED_BUNDLES_TEXT_ASSET = "bundles_included";

    static void Describe(engine::Descriptor<AssetsConfig>& d);

    /// Reads the settings. If they can't be loaded, logs an error and returns the default values.
    static AssetsConfig Get();

    std::uint32_t maxConcurrentAssetsLoading = 20;
    std::uint32_t maxConcurrentAssetsDownloading = 5;
    std::int32_t downloadingTimeoutSec = 20;
    std::int32_t downloadingRetries = 3;
    std::int32_t retryDelayMS = 1000;
    /// HTTP error statuses that count as temporary problems and aren't logged as errors.
    std::vector<std::int32_t> neglectStatusCodes{408, 504, 502};
};

}  // namespace framework
