#pragma once

#include <string>

#include "engine/data/Descriptor.h"

namespace framework {

/// The game's key and ids at the attribution service, from Vorlith/AppsFlyerSettings. Without a key the
/// service isn't started.
struct AppsFlyerSettings {
    static constexpr const char* PATH = "Vorlith/AppsFlyerSettings";
    static void Describe(engine::Descriptor<AppsFlyerSettings>& d);

    /// Returns the id for this platform and build, or an empty string if there is none.
    const std::string& AppId() const;

    std::string key;
    std::string prodAndroidAppId;
    std::string devAndroidAppId;
    std::string prodIosAppId;
    std::string devIosAppId;
};

}  // namespace framework
