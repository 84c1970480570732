#pragma once

#include <optional>
#include <string>

#include "framework/localdata/LocalDataSetting.h"

namespace framework {

/// Stores which user was signed in.
class ISocialLoginStorage {
public:
    virtual ~ISocialLoginStorage() = default;
    /// Null while the game can't store anything yet.
    virtual LocalDataSetting<std::optional<std::string>>* SocialLoginUserId() = 0;
};

}  // namespace framework
