#include "platform/social/HostGamesSignIn.h"

#include "engine/core/Engine.h"
#include "engine/core/Log.h"

namespace platform {

HostGamesSignIn::HostGamesSignIn(engine::Engine& engine, std::string userId)
    : _engine(engine), _userId(std::move(userId)), _later(engine) {
    _engine.Provide<IGamesSignIn>(*this);
}

HostGamesSignIn::~HostGamesSignIn() {
    _engine.Withdraw<IGamesSignIn>();
}

void HostGamesSignIn::SetUser(std::string userId) {
    _userId = std::move(userId);
    _isAuthenticated = false;
}

void HostGamesSignIn::Activate(const GamesSignInConfig& config) {
    _config = config;
    _isActive = true;
}

void HostGamesSignIn::Authenticate(std::function<void(SignInStatus)> onFinished) {
    if (!_isActive) return onFinished(SignInStatus::DeveloperError);
    if (_isAsking) return onFinished(SignInStatus::AlreadyInProgress);
    if (_config.logsDetails) engine::log::Info("Requesting a games account");
    _isAsking = true;
    _engine.NotifyPause(true);
    _later.Add(0.8, [this, onFinished = std::move(onFinished)] {
        _isAsking = false;
        _engine.NotifyPause(false);
        if (_signIn != SignInOutcome::NeverAnswers) onFinished(Finish());
    });
}

SignInStatus HostGamesSignIn::Finish() {
    if (_signIn == SignInOutcome::Cancelled) return SignInStatus::Canceled;
    if (_signIn == SignInOutcome::Fails) return SignInStatus::NetworkError;
    if (_userId.empty()) return SignInStatus::NotAuthenticated;
    _isAuthenticated = true;
    return SignInStatus::Success;
}

}  // namespace platform
