#pragma once

#include <optional>
#include <string>

#include "framework/localdata/LocalDataSetting.h"

namespace framework {

/// Where the game remembers who was signed in.
class ISocialLoginStorage {
public:
    virtual ~ISocialLoginStorage() = default;
    /// Null as long as the game can't remember anything.
    virtual LocalDataSetting<std::optional<std::string>>* SocialLoginUserId() = 0;
};

}  // namespace framework
