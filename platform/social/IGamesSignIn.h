#pragma once

#include <functional>
#include <string>

#include "engine/data/EnumNames.h"

namespace platform {

enum class SignInStatus {
    Success,
    UiSignInRequired,
    DeveloperError,
    NetworkError,
    InternalError,
    Canceled,
    AlreadyInProgress,
    Failed,
    NotAuthenticated
};

struct GamesSignInConfig {
    /// Whether to write details to the engine's log.
    bool logsDetails = false;
};

/// The sign-in that all games on the device share. Available through `Engine::Find` as long as the scene has
/// any objects. Use it on the main thread. Callbacks are called there, too, once each, possibly before the
/// function returns or while the game is paused. If the player never responds, the callback isn't called at
/// all.
class IGamesSignIn {
public:
    virtual ~IGamesSignIn() = default;

    /// Call this before all other functions.
    virtual void Activate(const GamesSignInConfig& config) = 0;
    /// Lets the player choose an account, even if they are already signed in, since that account may be
    /// unusable. During an earlier attempt the result is `AlreadyInProgress`.
    virtual void Authenticate(std::function<void(SignInStatus)> onFinished) = 0;
    virtual bool IsAuthenticated() const = 0;
    /// The user's id, which the game server uses, too. Empty if nobody is signed in.
    virtual std::string UserId() const = 0;
};

}  // namespace platform

template <>
struct engine::EnumNames<platform::SignInStatus> {
    using Status = platform::SignInStatus;
    static constexpr std::pair<std::string_view, Status> VALUES[] = {
        {"Success", Status::Success},
        {"UiSignInRequired", Status::UiSignInRequired},
        {"DeveloperError", Status::DeveloperError},
        {"NetworkError", Status::NetworkError},
        {"InternalError", Status::InternalError},
        {"Canceled", Status::Canceled},
        {"AlreadyInProgress", Status::AlreadyInProgress},
        {"Failed", Status::Failed},
        {"NotAuthenticated", Status::NotAuthenticated}};
};
