#pragma once

#include <cstdint>
#include <functional>

#include "framework/core/ICustomService.h"

namespace framework {

enum class AuthorizationStatus : std::int32_t {
    NotDetermined = 0,
    Restricted = 1,
    Denied = 2,
    Authorized = 3
};

/// Whether the player lets the game follow them across apps.
class IAppTracking : public framework::ICustomService {
public:
    /// Asks the player where the platform wants that.
    virtual void RequestTracking(std::function<void(AuthorizationStatus)> onFinish) = 0;
    virtual AuthorizationStatus Status() const = 0;
};

}  // namespace framework
