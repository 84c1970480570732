#pragma once

#include <functional>
#include <string>

namespace framework {

class ISocialLoginAuthorizationChanged {
public:
    virtual ~ISocialLoginAuthorizationChanged() = default;
    /// Empty when the sign-in has failed.
    virtual void OnAuthorizationChanged(const std::string& userId) = 0;
};

/// One of the sign-ins that platforms have for their games.
class ISocialLogin {
public:
    virtual ~ISocialLogin() = default;

    /// The listener hears of each attempt's end.
    virtual void Initialize(ISocialLoginAuthorizationChanged& listener) = 0;
    /// May ask the player.
    virtual void Login() = 0;
    /// Whether the user of an earlier run is still signed in.
    virtual void CheckCredentials(const std::string& userId,
                                  std::function<void(bool isAuthorized)> onAuthorized) = 0;
};

}  // namespace framework
