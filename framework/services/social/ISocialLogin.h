#pragma once

#include <functional>
#include <string>

namespace framework {

class ISocialLoginAuthorizationChanged {
public:
    virtual ~ISocialLoginAuthorizationChanged() = default;
    /// `userId` is empty if the sign-in has failed.
    virtual void OnAuthorizationChanged(const std::string& userId) = 0;
};

/// A platform's sign-in for games.
class ISocialLogin {
public:
    virtual ~ISocialLogin() = default;

    /// `listener` is notified at the end of each attempt to sign in.
    virtual void Initialize(ISocialLoginAuthorizationChanged& listener) = 0;
    /// May show a dialog to the player.
    virtual void Login() = 0;
    /// Checks whether the user who signed in last, perhaps in an earlier run, is still signed in.
    virtual void CheckCredentials(const std::string& userId,
                                  std::function<void(bool isAuthorized)> onAuthorized) = 0;
};

}  // namespace framework
