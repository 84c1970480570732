#pragma once

#include <memory>

#include "framework/core/ILogger.h"
#include "framework/services/social/ISocialLogin.h"
#include "framework/services/social/ISocialLoginManager.h"
#include "framework/services/social/ISocialLoginStorage.h"

namespace framework {

/// Signs the player in with the platform's account for games, and stores the user's id for later runs.
class SocialLoginManager final : public ISocialLoginManager, public ISocialLoginAuthorizationChanged {
public:
    /// `storage` may be null.
    SocialLoginManager(ILogger& logger, ISocialLoginStorage* storage);

    std::string AuthorizedUserId() const override { return _authorizedUserId; }
    void Login(std::function<void(bool isAuthorized)> onFinished) override;
    void OnAuthorizationChanged(const std::string& userId) override;

private:
    LocalDataSetting<std::optional<std::string>>* StoredUserId() const;

    const std::unique_ptr<ILogger> _logger;
    ISocialLoginStorage* const _storage;
    const std::unique_ptr<ISocialLogin> _implementation;
    std::string _authorizedUserId;
    bool _isLogging = false;
    double _loggingSince = 0;
    std::function<void(bool)> _loginFinishedAction;
};

}  // namespace framework
