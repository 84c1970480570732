#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine {
struct Pixels;
}

namespace platform {

/// What lets its holder act for the user.
struct SocialToken {
    /// Secret.
    std::string text;
    /// By which the game's server and the lists of friends know the user, too.
    std::string userId;
    std::vector<std::string> permissions;
};

/// Empty where the network keeps something to itself.
struct SocialProfile {
    std::string userId;
    std::string name;
    std::string email;
    std::string pictureAddress;
    std::vector<std::string> friendIds;
};

struct SocialAnswer {
    bool IsOk() const { return !isCancelled && error.empty(); }

    /// As the network sent it: JSON, in which "data" lists friends, each with an "id". That of a login holds
    /// secrets.
    std::string text;
    std::string error;
    bool isCancelled = false;
    /// Of questions for a picture.
    std::shared_ptr<const engine::Pixels> picture = nullptr;
};

/// The social network's app on this device. Found through the engine as long as there is a scene. For the
/// main thread, where its answers arrive too: once, perhaps within the call or while the game sleeps. One
/// that the user never gives doesn't arrive at all.
class ISocialNetwork {
public:
    using OnAnswer = std::function<void(const SocialAnswer&)>;

    virtual ~ISocialNetwork() = default;

    /// Brings back who was logged in when the game ended. The second callback tells when the network covers
    /// the game, and when it no longer does.
    virtual void Initialize(std::function<void()> onFinished,
                            std::function<void(bool isGameShown)> onGameShown) = 0;
    virtual bool IsInitialized() const = 0;

    /// Lets the user choose an account. Who it is must be known before the answer arrives.
    virtual void LogIn(const std::vector<std::string>& permissions, OnAnswer onFinished) = 0;
    /// Also for later runs, so that the next login asks again.
    virtual void LogOut() = 0;
    /// No longer once the login has expired.
    virtual bool IsLoggedIn() const = 0;
    /// Nothing while nobody is logged in.
    virtual std::optional<SocialToken> CurrentToken() const = 0;
    virtual std::optional<SocialProfile> CurrentProfile() const = 0;

    /// Such as "/me/friends", or "/me/picture?type=large" for a picture.
    virtual void Ask(const std::string& query, OnAnswer onAnswered) = 0;
    /// Lets the user write something to it.
    virtual void ShareLink(const std::string& address) = 0;
};

}  // namespace platform
