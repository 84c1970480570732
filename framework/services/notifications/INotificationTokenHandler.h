#pragma once

#include <string>

#include "framework/core/ICustomService.h"

namespace framework {

/// Tells the game's server how to reach this device while the game is closed. The token is a secret.
class INotificationTokenHandler : public ICustomService {
public:
    /// From here on the device shows notifications.
    virtual void AskForToken() = 0;
    /// Empty as long as the device has none.
    virtual std::string GetDeviceNotificationToken() const = 0;
    virtual void ResendNotificationToken() = 0;
    /// Asks again if somebody has asked before, in this run or an earlier one.
    virtual void RenewToken() = 0;
};

}  // namespace framework
