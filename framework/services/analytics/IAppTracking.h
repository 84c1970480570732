#pragma once

#include <cstdint>
#include <functional>

#include "engine/data/EnumNames.h"
#include "framework/core/ICustomService.h"

namespace framework {

enum class AuthorizationStatus : std::int32_t {
    NotDetermined = 0,
    Restricted = 1,
    Denied = 2,
    Authorized = 3
};

/// Asks the player for permission to track them across apps, and returns the status of that permission.
class IAppTracking : public framework::ICustomService {
public:
    /// Asks the player for permission if the platform requires it. Calls `onFinish` at once, without waiting
    /// for the player's response.
    virtual void RequestTracking(std::function<void(AuthorizationStatus)> onFinish) = 0;
    virtual AuthorizationStatus Status() const = 0;
};

}  // namespace framework

template <>
struct engine::EnumNames<framework::AuthorizationStatus> {
    using Status = framework::AuthorizationStatus;
    static constexpr std::pair<std::string_view, Status> VALUES[] = {{"NotDetermined", Status::NotDetermined},
                                                                     {"Restricted", Status::Restricted},
                                                                     {"Denied", Status::Denied},
                                                                     {"Authorized", Status::Authorized}};
};
