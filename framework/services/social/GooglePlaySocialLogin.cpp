/*
 * Reports sign-in results to a listener as a user ID, which is empty for a failure. `Initialize`
 * must come before `Login`, since it sets the listener that `OnStatus` calls without a check. A
 * device without sign-in takes the same path with the status `Failed`.
 */
#include "framework/services/social/GooglePlaySocialLogin.h"

#include <stdexcept>

#include "engine/core/Engine.h"
#include "framework/core/DeviceInfo.h"
#include "framework/core/Format.h"

namespace framework {

using platform::SignInStatus;

GooglePlaySocialLogin::GooglePlaySocialLogin(ILogger& logger)
    : _logger(logger.GetWrapper("GOOGLE_PLAY")),
      _platform(engine::Engine::Current().Find<platform::IGamesSignIn>()) {}

void GooglePlaySocialLogin::Initialize(ISocialLoginAuthorizationChanged& listener) {
    _authorizationChanged = &listener;
    if (_platform) _platform->Activate({.logsDetails = !DeviceInfo::IsProdBuild});
}

void GooglePlaySocialLogin::Login() {
    if (!_platform) return OnStatus(SignInStatus::Failed);
    _platform->Authenticate(WhileAlive([this](SignInStatus status) { OnStatus(status); }));
}

void GooglePlaySocialLogin::CheckCredentials(const std::string& /*userId*/,
                                             std::function<void(bool)> onAuthorized) {
    onAuthorized(false);
}

void GooglePlaySocialLogin::OnStatus(SignInStatus status) {
    _logger->Info(SafeFormat("sign in result: {0}", engine::EnumName(status)));
    // The attempt that is already in progress will report its own result.
    if (status == SignInStatus::AlreadyInProgress) return;
    _authorizationChanged->OnAuthorizationChanged(status == SignInStatus::Success ? UserId() : "");
    // A status without a name is outside the known values. The listener has already been told of
    // the failure, so the exception is only a record in the log.
    if (engine::EnumName(status).empty())
        _logger->Exception(std::make_exception_ptr(
            std::out_of_range(SafeFormat("result: {0}", static_cast<std::int32_t>(status)))));
}

// Needs a `_platform`, which `OnStatus` ensures by asking only after a success. The ID 1000 counts
// as no user, so a success can still report an empty ID.
std::string GooglePlaySocialLogin::UserId() const {
    constexpr std::string_view INVALID_USER_ID = "1000";
    const std::string id = _platform->IsAuthenticated() ? _platform->UserId() : "";
    return id == INVALID_USER_ID ? "" : id;
}

}  // namespace framework
