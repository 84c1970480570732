#pragma once

#include <span>
#include <string>

#include "game/actions/Actions.h"

namespace game {

/// The ids of the player's accounts on other platforms. Each is empty if there is none.
struct PlatformIds {
    bool IsEmpty() const { return facebookId.empty() && appleId.empty() && googlePlayId.empty(); }

    std::string facebookId;
    std::string facebookToken;
    std::string appleId;
    std::string googlePlayId;
};

/// Asks the player whether to take over an account that is linked to another player, and passes the answer to
/// `confirm`.
using NeedConfirm = std::function<void(ResultCallback confirm)>;

/// Accounts on other platforms, friends on these platforms, friend codes, and the links that the app was
/// opened with.
class SocialActions final : public Actions {
public:
    using Actions::Actions;

    /// After a success, it takes a moment until the login is stored.
    void LoginByPlatformId(const PlatformIds& ids, ResultCallback onFinish);
    /// Links the accounts to the current player. If the connection is lost, the request is sent again after
    /// the next login, up to twice.
    void SetPlatformId(const PlatformIds& ids, ResultCallback onFinish, NeedConfirm needConfirm);

    void SendFacebookFriends(std::span<const std::string> ids, ResultCallback onFinish);
    void ClaimFacebookFriendsReward(std::int32_t rewardNo, ResultCallback onFinished);
    void SendFriendCode(std::string_view code, ResultCallback onFinish);
    void SendDeepLinks();

private:
    void SendPlatformId(const PlatformIds& ids, bool isConfirmed, ResultCallback onFinish,
                        int repetitions = 2);
};

}  // namespace game
