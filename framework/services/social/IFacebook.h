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

/// The social network to which players can link their account. All callbacks run on the main thread.
class IFacebook : public ICustomService {
public:
    /// Receives the ids of the player's friends, and whether they differ from those of the previous call.
    using OnFriendsReceived =
        std::function<void(bool friendsChangedFromPrevCall, const std::vector<std::string>& friendsList)>;
    using OnFinished = std::function<void(bool isSuccess)>;

    /// The user's id and access token are empty if no player is logged in.
    virtual std::string UserId() const = 0;
    virtual std::string Token() const = 0;
    virtual bool IsLoggedIn() const = 0;

    /// Restores the login of an earlier run. This takes a moment, and players can't log in before it has
    /// finished.
    virtual void Initialize() = 0;
    virtual void LoginWithFriends(OnFinished onFinished) = 0;
    /// Requests access to the public profile in addition to these permissions.
    virtual void Login(const std::vector<std::string>& permissions, OnFinished onFinished) = 0;
    virtual void LogOut() = 0;

    /// Uses the cached list if there is one and `forceRefresh` isn't set. Otherwise requests the friends from
    /// the network; the cached list is empty until the response arrives.
    virtual void GetFriends(bool forceRefresh, OnFriendsReceived onFinished) = 0;
    /// Sends a query such as "/me". It succeeds if the network returns any text.
    virtual void GetQuery(const std::string& query, OnFinished onFinished) = 0;
    /// The picture is null if there is none or the request fails.
    virtual void GetProfilePicture(std::function<void(std::shared_ptr<const engine::Pixels>)> onReceived,
                                   ProfilePictureType type) = 0;
    virtual void ShareLink(const std::string& address) = 0;
};

}  // namespace framework
