/*
 * Ties the settings for loading assets to their stored names and reads them, with the defaults in
 * the struct as a fallback.
 */
#include "framework/assets/AssetsConfig.h"

#include "engine/core/Engine.h"
#include "engine/data/Resources.h"
#include "framework/core/Logger.h"
#include "framework/core/Services.h"

namespace framework {

// These names are the keys in the stored settings. Renaming a member is harmless, but changing a
// name here cuts it off from its stored value.
void AssetsConfig::Describe(engine::Descriptor<AssetsConfig>& d) {
    d.Field("_maxConcurrentAssetsLoading", &AssetsConfig::maxConcurrentAssetsLoading);
    d.Field("_maxConcurrentAssetsDownloading", &AssetsConfig::maxConcurrentAssetsDownloading);
    d.Field("_downloadingTimeoutSec", &AssetsConfig::downloadingTimeoutSec);
    d.Field("_downloadingRetries", &AssetsConfig::downloadingRetries);
    d.Field("_retryDelayMS", &AssetsConfig::retryDelayMS);
    d.Field("_neglectStatusCodes", &AssetsConfig::neglectStatusCodes);
}

AssetsConfig AssetsConfig::Get() {
    // Returns a copy, so callers keep their values even if the resource changes later.
    if (const auto config = engine::Engine::Current().Get<engine::Resources>().TryLoad<AssetsConfig>(PATH))
        return *config;
    if (Logger* const log = Services::Log())
        log->Error("cannot get assets settings from: " + std::string(PATH));
    return {};
}

}  // namespace framework
