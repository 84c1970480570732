#pragma once

#include <memory>
#include <string>

#include "engine/data/Descriptor.h"

namespace framework {

/// Whom to ask for the player's country, from Vorlith/IpStackSettings. Without an address and a key nobody is
/// asked.
struct IpStackSettings {
    static void Describe(engine::Descriptor<IpStackSettings>& d);

    /// Null, with an error, when there is none.
    static std::shared_ptr<const IpStackSettings> Get();

    bool isEnabled = true;
    /// The service's base address, with a slash at its end.
    std::string url;
    std::string accessKey;
    /// How long an answer is good; 0 is for ever.
    int expirationDays = 0;
};

}  // namespace framework
