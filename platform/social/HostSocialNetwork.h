#pragma once

#include <filesystem>

#include "platform/DelayedCalls.h"
#include "platform/social/HostAccounts.h"

namespace platform {

/// A stand-in for the social network, with at most one account. Registered with the engine as
/// `ISocialNetwork` while it exists.
class HostSocialNetwork final : public ISocialNetwork {
public:
    /// A file in `folder` stores who is logged in, so that the login survives a restart.
    HostSocialNetwork(engine::Engine& engine, const std::filesystem::path& folder,
                      std::optional<SocialProfile> account);
    ~HostSocialNetwork() override;
    HostSocialNetwork(const HostSocialNetwork&) = delete;
    HostSocialNetwork& operator=(const HostSocialNetwork&) = delete;

    /// Changes the account. The new user has to log in, unless they were the last one to do so and haven't
    /// logged out.
    void SetAccount(std::optional<SocialProfile> account);
    /// Sets how logins and requests end from now on.
    void SetSignIn(SignInOutcome signIn) { _signIn = signIn; }

    void Initialize(std::function<void()> onFinished,
                    std::function<void(bool isGameShown)> onGameShown) override;
    bool IsInitialized() const override { return _isInitialized; }
    void LogIn(const std::vector<std::string>& permissions, OnResponse onFinished) override;
    void LogOut() override;
    bool IsLoggedIn() const override { return _token.has_value(); }
    std::optional<SocialToken> CurrentToken() const override { return _token; }
    /// The profile doesn't contain the friends: request them with `Ask`.
    std::optional<SocialProfile> CurrentProfile() const override;
    void Ask(const std::string& query, OnResponse onResponse) override;
    void ShareLink(const std::string& address) override;

private:
    void Restore();
    SocialResponse FinishLogin(const std::vector<std::string>& permissions);
    SocialResponse Answer(const std::string& query) const;
    void SendPicture(const OnResponse& onResponse);

    engine::Engine& _engine;
    const std::filesystem::path _loginFile;
    std::optional<SocialProfile> _account;
    std::optional<SocialToken> _token;
    std::function<void(bool)> _onGameShown = [](bool) {};
    SignInOutcome _signIn = SignInOutcome::Works;
    bool _isInitialized = false;
    DelayedCalls _later;
};

}  // namespace platform
