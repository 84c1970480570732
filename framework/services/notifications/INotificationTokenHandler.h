#pragma once

#include <string>

#include "framework/core/ICustomService.h"

namespace framework {

/// Sends the device's push token to the game's server, which needs it to reach the device while the game is
/// closed. The token is a secret.
class INotificationTokenHandler : public ICustomService {
public:
    /// Requests the token, which Android provides even without this call. Scheduled notifications are only
    /// shown if this has been called, in this run or an earlier one.
    virtual void AskForToken() = 0;
    /// Empty until the device has a token.
    virtual std::string GetDeviceNotificationToken() const = 0;
    virtual void ResendNotificationToken() = 0;
    /// Requests the token again if it has been requested before, in this run or an earlier one.
    virtual void RenewToken() = 0;
};

}  // namespace framework
