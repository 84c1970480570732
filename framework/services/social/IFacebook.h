#pragma once

#include <functional>
#include <memory>
#include <string>

#include "framework/core/ICustomService.h"

namespace engine {
struct Pixels;
}

namespace framework {

enum class ProfilePictureType { Small = 0, Normal = 1, Album = 2, Large = 3, Square = 4 };

/// The social network with which players link their account.
class IFacebook : public framework::ICustomService {
public:
    virtual bool IsLoggedIn() const = 0;
    /// Both are empty while nobody is logged in.
    virtual std::string UserId() const = 0;
    virtual std::string Token() const = 0;

    virtual void LoginWithFriends(std::function<void(bool isLoggedIn)> onFinished) = 0;
    virtual void LogOut() = 0;
    /// The picture is null when there is none.
    virtual void GetProfilePicture(std::function<void(std::shared_ptr<const engine::Pixels>)> onReceived,
                                   ProfilePictureType type) = 0;
};

}  // namespace framework
