#pragma once

#include <functional>
#include <string>

#include "framework/core/ICustomService.h"

namespace framework {

/// Signs players in with their platform's account for games.
class ISocialLoginManager : public ICustomService {
public:
    /// Empty if the player isn't signed in.
    virtual std::string AuthorizedUserId() const = 0;
    bool IsAuthorized() const { return !AuthorizedUserId().empty(); }

    virtual void Login(std::function<void(bool isAuthorized)> onFinished) = 0;
};

}  // namespace framework
