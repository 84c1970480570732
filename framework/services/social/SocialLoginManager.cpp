#include "framework/services/social/SocialLoginManager.h"

#include "engine/core/Engine.h"
#include "framework/services/social/GooglePlaySocialLogin.h"

namespace framework {
namespace {

/// The longest time, in seconds, for which an unfinished sign-in blocks the next one: some never finish. This
/// is game time, which stops on a phone while the sign-in's window covers the game.
constexpr double LONGEST_LOGIN = 10;

}  // namespace

SocialLoginManager::SocialLoginManager(ILogger& logger, ISocialLoginStorage* storage)
    : _logger(logger.GetWrapper("SOCIAL_LOGIN")),
      _storage(storage),
      _implementation(std::make_unique<GooglePlaySocialLogin>(*_logger)) {
    _implementation->Initialize(*this);
}

void SocialLoginManager::Login(std::function<void(bool)> onFinished) {
    const double now = engine::Engine::Current().GetClock().Time();
    if (_isLogging && now - _loggingSince < LONGEST_LOGIN)
        return _logger->Info("logging in progress, skipping");
    _loggingSince = now;
    _loginFinishedAction = std::move(onFinished);
    _isLogging = true;
    _logger->Info("calling login");
    auto* const stored = StoredUserId();
    const std::string userId = stored ? stored->Get().value_or("") : "";
    if (userId.empty()) return _implementation->Login();
    _implementation->CheckCredentials(userId, [this, userId](bool isAuthorized) {
        isAuthorized ? OnAuthorizationChanged(userId) : _implementation->Login();
    });
}

void SocialLoginManager::OnAuthorizationChanged(const std::string& userId) {
    _isLogging = false;
    _logger->Info("authorization changed to: " + userId);
    _authorizedUserId = userId;
    if (auto* const stored = StoredUserId())
        stored->Set(userId.empty() ? std::nullopt : std::optional(userId));
    // Clear the callback before calling it, since it may call `Login` again.
    if (const auto finish = std::exchange(_loginFinishedAction, nullptr)) finish(!userId.empty());
}

LocalDataSetting<std::optional<std::string>>* SocialLoginManager::StoredUserId() const {
    return _storage ? _storage->SocialLoginUserId() : nullptr;
}

}  // namespace framework
