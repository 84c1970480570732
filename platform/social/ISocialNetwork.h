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

/// An access token, which allows its holder to act for the user.
struct SocialToken {
    /// The token itself, which is secret.
    std::string text;
    /// The user's id, which the game server and lists of friends use, too.
    std::string userId;
    std::vector<std::string> permissions;
};

/// Fields that the network doesn't reveal are empty.
struct SocialProfile {
    std::string userId;
    std::string name;
    std::string email;
    std::string pictureAddress;
    std::vector<std::string> friendIds;
};

struct SocialResponse {
    bool IsOk() const { return !isCancelled && error.empty(); }

    /// The JSON text that the network sent. Friends are listed in "data", each with an "id". The response to
    /// a login contains secrets, and other responses can contain the access token.
    std::string text;
    std::string error;
    bool isCancelled = false;
    /// Only set in responses to requests for a picture.
    std::shared_ptr<const engine::Pixels> picture = nullptr;
};

/// The social network's app on this device. Available through `Engine::Find` as long as the scene has any
/// objects. Use it on the main thread, where the callbacks are called, too, possibly during the call or while
/// the game is paused. Each result is reported once, or not at all if the user never responds.
class ISocialNetwork {
public:
    using OnResponse = std::function<void(const SocialResponse&)>;

    virtual ~ISocialNetwork() = default;

    /// Restores the login of the previous run. `onGameShown` is called with false when the network's window
    /// covers the game, and with true when the game is visible again.
    virtual void Initialize(std::function<void()> onFinished,
                            std::function<void(bool isGameShown)> onGameShown) = 0;
    virtual bool IsInitialized() const = 0;

    /// Lets the user choose an account. `CurrentToken` and `CurrentProfile` must be up to date before
    /// `onFinished` is called.
    virtual void LogIn(const std::vector<std::string>& permissions, OnResponse onFinished) = 0;
    /// Also applies to later runs, so that the next login asks the user again.
    virtual void LogOut() = 0;
    /// False once the login has expired.
    virtual bool IsLoggedIn() const = 0;
    /// The token and the profile of the logged-in user; nothing if nobody is logged in.
    virtual std::optional<SocialToken> CurrentToken() const = 0;
    virtual std::optional<SocialProfile> CurrentProfile() const = 0;

    /// Sends a query such as "/me/friends", or "/me/picture?type=large" for a picture.
    virtual void Ask(const std::string& query, OnResponse onResponse) = 0;
    /// Opens a window in which the user can add a message and share the link.
    virtual void ShareLink(const std::string& address) = 0;
};

}  // namespace platform
