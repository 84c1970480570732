#pragma once

#include <memory>

#include "framework/core/ILogger.h"
#include "framework/core/WeakTarget.h"
#include "framework/services/social/ISocialLogin.h"
#include "platform/social/IGamesSignIn.h"

namespace framework {

/// Signs in with the player's account for games on Android. Always signs in again, and never trusts the
/// result of an earlier sign-in.
class GooglePlaySocialLogin final : public ISocialLogin, public WeakTarget {
public:
    explicit GooglePlaySocialLogin(ILogger& logger);

    void Initialize(ISocialLoginAuthorizationChanged& listener) override;
    void Login() override;
    void CheckCredentials(const std::string& userId, std::function<void(bool)> onAuthorized) override;

private:
    void OnStatus(platform::SignInStatus status);
    std::string UserId() const;

    const std::unique_ptr<ILogger> _logger;
    /// Null if the device has no sign-in for games.
    platform::IGamesSignIn* const _platform;
    ISocialLoginAuthorizationChanged* _authorizationChanged = nullptr;
};

}  // namespace framework
