#pragma once

#include <filesystem>

#include "platform/DelayedCalls.h"
#include "platform/social/HostAccounts.h"

namespace platform {

/// Stands for the social network on this computer, where at most one person has an account with it. The
/// engine knows it as `ISocialNetwork` while it lives.
class HostSocialNetwork final : public ISocialNetwork {
public:
    /// Who is logged in stays so between runs, by a file in the folder.
    HostSocialNetwork(engine::Engine& engine, const std::filesystem::path& folder,
                      std::optional<SocialProfile> account);
    ~HostSocialNetwork() override;
    HostSocialNetwork(const HostSocialNetwork&) = delete;
    HostSocialNetwork& operator=(const HostSocialNetwork&) = delete;

    /// Whoever isn't the last run's user has to log in.
    void SetAccount(std::optional<SocialProfile> account);
    /// From now on, also for questions.
    void SetSignIn(HostSignIn signIn) { _signIn = signIn; }

    void Initialize(std::function<void()> onFinished,
                    std::function<void(bool isGameShown)> onGameShown) override;
    bool IsInitialized() const override { return _isInitialized; }
    void LogIn(const std::vector<std::string>& permissions, OnAnswer onFinished) override;
    void LogOut() override;
    bool IsLoggedIn() const override { return _token.has_value(); }
    std::optional<SocialToken> CurrentToken() const override { return _token; }
    /// Without friends: these have to be asked for.
    std::optional<SocialProfile> CurrentProfile() const override;
    void Ask(const std::string& query, OnAnswer onAnswered) override;
    void ShareLink(const std::string& address) override;

private:
    void Restore();
    SocialAnswer FinishLogin(const std::vector<std::string>& permissions);
    SocialAnswer Answer(const std::string& query) const;
    void SendPicture(const OnAnswer& onAnswered);

    engine::Engine& _engine;
    const std::filesystem::path _loginFile;
    std::optional<SocialProfile> _account;
    std::optional<SocialToken> _token;
    std::function<void(bool)> _onGameShown = [](bool) {};
    HostSignIn _signIn = HostSignIn::Works;
    bool _isInitialized = false;
    DelayedCalls _later;
};

}  // namespace platform
