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
    /// Writes what it does to the engine's log.
    bool logsDetails = false;
};

/// The sign-in that this device has for all games. Found through the engine as long as there is a scene. For
/// the main thread, where its answers arrive too: once, perhaps within the call or while the game sleeps.
class IGamesSignIn {
public:
    virtual ~IGamesSignIn() = default;

    /// Comes before everything else.
    virtual void Activate(const GamesSignInConfig& config) = 0;
    /// Lets the player choose an account, also when somebody is signed in: that one may be of no use. During
    /// an earlier attempt the answer is `AlreadyInProgress`.
    virtual void Authenticate(std::function<void(SignInStatus)> onFinished) = 0;
    virtual bool IsAuthenticated() const = 0;
    /// By which the game's server knows the user, too. Empty while nobody is signed in.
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
