#pragma once

#include "platform/DelayedCalls.h"
#include "platform/social/HostAccounts.h"
#include "platform/social/IGamesSignIn.h"

namespace platform {

/// Stands for a phone's sign-in to games. The engine knows it as `IGamesSignIn` while it lives.
class HostGamesSignIn final : public IGamesSignIn {
public:
    /// Nobody can sign in without a user.
    HostGamesSignIn(engine::Engine& engine, std::string userId);
    ~HostGamesSignIn() override;
    HostGamesSignIn(const HostGamesSignIn&) = delete;
    HostGamesSignIn& operator=(const HostGamesSignIn&) = delete;

    /// Signs out.
    void SetUser(std::string userId);
    void SetSignIn(HostSignIn signIn) { _signIn = signIn; }

    void Activate(const GamesSignInConfig& config) override;
    void Authenticate(std::function<void(SignInStatus)> onFinished) override;
    bool IsAuthenticated() const override { return _isAuthenticated; }
    std::string UserId() const override { return _isAuthenticated ? _userId : ""; }

private:
    SignInStatus Finish();

    engine::Engine& _engine;
    std::string _userId;
    HostSignIn _signIn = HostSignIn::Works;
    GamesSignInConfig _config;
    bool _isActive = false;
    bool _isAsking = false;
    bool _isAuthenticated = false;
    DelayedCalls _later;
};

}  // namespace platform
