#pragma once

#include <functional>
#include <string>

#include "framework/core/ICustomService.h"

namespace framework {

/// The sign-in that the player's platform has for all games.
class ISocialLoginManager : public ICustomService {
public:
    /// Empty while nobody is signed in.
    virtual std::string AuthorizedUserId() const = 0;
    bool IsAuthorized() const { return !AuthorizedUserId().empty(); }

    virtual void Login(std::function<void(bool isAuthorized)> onFinished) = 0;
};

}  // namespace framework
