#pragma once

#include "platform/DelayedCalls.h"
#include "platform/social/HostAccounts.h"
#include "platform/social/IGamesSignIn.h"

namespace platform {

/// A stand-in for a phone's games sign-in. Registered with the engine as `IGamesSignIn` while it exists.
class HostGamesSignIn final : public IGamesSignIn {
public:
    /// If `userId` is empty, signing in fails.
    HostGamesSignIn(engine::Engine& engine, std::string userId);
    ~HostGamesSignIn() override;
    HostGamesSignIn(const HostGamesSignIn&) = delete;
    HostGamesSignIn& operator=(const HostGamesSignIn&) = delete;

    /// Changes the account and signs out.
    void SetUser(std::string userId);
    void SetSignIn(SignInOutcome signIn) { _signIn = signIn; }

    void Activate(const GamesSignInConfig& config) override;
    void Authenticate(std::function<void(SignInStatus)> onFinished) override;
    bool IsAuthenticated() const override { return _isAuthenticated; }
    std::string UserId() const override { return _isAuthenticated ? _userId : ""; }

private:
    SignInStatus Finish();

    engine::Engine& _engine;
    std::string _userId;
    SignInOutcome _signIn = SignInOutcome::Works;
    GamesSignInConfig _config;
    bool _isActive = false;
    bool _isAsking = false;
    bool _isAuthenticated = false;
    DelayedCalls _later;
};

}  // namespace platform
