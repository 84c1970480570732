#pragma once

#include <memory>
#include <string>

#include "engine/data/Descriptor.h"

namespace framework {

/// Settings of the web service that finds out the player's country, from `Vorlith/IpStackSettings`. If the
/// URL or the access key is missing, nothing is requested.
struct IpStackSettings {
    static void Describe(engine::Descriptor<IpStackSettings>& d);

    /// Returns null, and logs an error, if there are no settings.
    static std::shared_ptr<const IpStackSettings> Get();

    bool isEnabled = true;
    /// The service's base URL, with a slash at the end.
    std::string url;
    std::string accessKey;
    /// How many days a result stays valid; 0 means forever.
    int expirationDays = 0;
};

}  // namespace framework
