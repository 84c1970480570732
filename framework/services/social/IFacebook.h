#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "framework/core/ICustomService.h"

namespace engine {
struct Pixels;
}

namespace framework {

enum class ProfilePictureType { Small = 0, Normal = 1, Album = 2, Large = 3, Square = 4 };

/// The social network with which players link their account. All answers come on the main thread.
class IFacebook : public ICustomService {
public:
    /// The friends are ids. They have changed when others were there at the last call.
    using OnFriendsReceived =
        std::function<void(bool friendsChangedFromPrevCall, const std::vector<std::string>& friendsList)>;
    using OnFinished = std::function<void(bool isSuccess)>;

    /// Both are empty while nobody is logged in.
    virtual std::string UserId() const = 0;
    virtual std::string Token() const = 0;
    virtual bool IsLoggedIn() const = 0;

    /// Brings back who was logged in before. Without it nobody can log in.
    virtual void Initialize() = 0;
    virtual void LoginWithFriends(OnFinished onFinished) = 0;
    /// Always asks for the public profile, and for these permissions besides.
    virtual void Login(const std::vector<std::string>& permissions, OnFinished onFinished) = 0;
    virtual void LogOut() = 0;

    /// Asks the network only the first time, unless the refresh is forced.
    virtual void GetFriends(bool forceRefresh, OnFriendsReceived onFinished) = 0;
    /// Whether the network answered such a query as "/me".
    virtual void GetQuery(const std::string& query, OnFinished onFinished) = 0;
    /// The picture is null when there is none.
    virtual void GetProfilePicture(std::function<void(std::shared_ptr<const engine::Pixels>)> onReceived,
                                   ProfilePictureType type) = 0;
    virtual void ShareLink(const std::string& address) = 0;
};

}  // namespace framework
