#pragma once

#include <string>

#include "engine/data/Descriptor.h"

namespace framework {

/// What the game is called where advertisements for it are counted, from Vorlith/AppsFlyerSettings. Without a
/// key nothing is counted.
struct AppsFlyerSettings {
    static constexpr const char* PATH = "Vorlith/AppsFlyerSettings";
    static void Describe(engine::Descriptor<AppsFlyerSettings>& d);

    /// Of this platform and build; empty where there is none.
    const std::string& AppId() const;

    std::string key;
    std::string prodAndroidAppId;
    std::string devAndroidAppId;
    std::string prodIosAppId;
    std::string devIosAppId;
};

}  // namespace framework
