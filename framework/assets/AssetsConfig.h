#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/data/Descriptor.h"

namespace framework {

/// How patiently and how many assets are loaded, from Vorlith/AssetsConfig.
struct AssetsConfig {
    static constexpr std::string_view PATH = "Vorlith/AssetsConfig";
    /// Of files from the server, among the app's own data.
    static constexpr std::string_view ASSETS_DIR = "assets";
    /// Of files that came with the app, copied out of its package.
    static constexpr std::string_view INSTALLED_ASSETS_DIR = "assets_installed";
    /// Of the same files in the package.
    static constexpr std::string_view STREAMING_ASSETS_DIR = "bundles_included";
    /// Their list.
    static constexpr std::string_view INCLUDED_BUNDLES_TEXT_ASSET = "bundles_included";

    static void Describe(engine::Descriptor<AssetsConfig>& d);

    /// The usual values, with an error, when the file is missing.
    static AssetsConfig Get();

    std::uint32_t maxConcurrentAssetsLoading = 20;
    std::uint32_t maxConcurrentAssetsDownloading = 5;
    std::int32_t downloadingTimeoutSec = 20;
    std::int32_t downloadingRetries = 3;
    std::int32_t retryDelayMS = 1000;
    /// Answers of the server that are no errors, but bad luck.
    std::vector<std::int32_t> neglectStatusCodes{408, 504, 502};
};

}  // namespace framework
