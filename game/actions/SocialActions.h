#pragma once

#include <span>
#include <string>

#include "game/actions/Actions.h"

namespace game {

/// The player's accounts on other platforms, each empty when there is none.
struct PlatformIds {
    bool IsEmpty() const { return facebookId.empty() && appleId.empty() && googlePlayId.empty(); }

    std::string facebookId;
    std::string facebookToken;
    std::string appleId;
    std::string googlePlayId;
};

/// Asks the player whether an account that belongs to another player shall move, and passes the answer on.
using NeedConfirm = std::function<void(ResultCallback confirm)>;

/// Accounts on other platforms, friends from there, and links and codes that friends share.
class SocialActions final : public Actions {
public:
    using Actions::Actions;

    /// On success the login is stored a moment later.
    void LoginByPlatformId(const PlatformIds& ids, ResultCallback onFinish);
    /// Links the accounts to the player who is logged in. What gets lost with the connection is sent again.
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
