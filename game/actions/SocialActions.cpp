/*
 * Links and logs in accounts of other platforms, and passes friends, friend codes and deep links
 * to the server. Linking can take two rounds: `SetPlatformId` sends the ids unconfirmed, and if
 * the answer asks for a confirmation, it sends them again as confirmed once the player agrees.
 * Both rounds go through `SendPlatformId`, which repeats a request that was lost with its
 * connection.
 */
#include "game/actions/SocialActions.h"

#include "framework/core/FindService.h"
#include "game/actions/Gameplay.h"
#include "game/model/ControlNodes.h"
#include "game/model/Invitations.h"
#include "game/model/Player.h"
#include "game/network/Requests.h"
#include "game/rules/DeepLinks.h"

namespace game {

void SocialActions::LoginByPlatformId(const PlatformIds& ids, ResultCallback onFinish) {
    if (ids.IsEmpty()) return Call(onFinish, false);
    Send(Requests::LoginByPlatformIdMessage(ids.facebookId, ids.facebookToken, ids.appleId, ids.googlePlayId),
         _gameplay.With(&model::Root::login, std::move(onFinish)));
}

void SocialActions::SetPlatformId(const PlatformIds& ids, ResultCallback onFinish, NeedConfirm needConfirm) {
    if (ids.IsEmpty()) return Call(onFinish, false);
    // Captures copies of the ids and callbacks, because the player may answer long after this
    // method has returned.
    const auto finish = [=, this](bool success) {
        const auto& answer = Data().setPlatformId;
        if (!success || !answer || !answer->NeedConfirm()) return Call(onFinish, success);
        // Cleared before the player is asked, so that this demand for a confirmation isn't found
        // again by a later call.
        answer->Clear();
        // Without a way to ask the player, a needed confirmation counts as a failure.
        if (!needConfirm) return Call(onFinish, false);
        needConfirm([=, this](bool isConfirmed) {
            if (!isConfirmed) return Call(onFinish, false);
            // Passes `onFinish` itself rather than `finish`, so the player is asked at most once.
            SendPlatformId(ids, true, onFinish);
        });
    };
    SendPlatformId(ids, false, finish);
}

void SocialActions::SendPlatformId(const PlatformIds& ids, bool isConfirmed, ResultCallback onFinish,
                                   int repetitions) {
    const auto finish = [onFinish](bool success) { Call(onFinish, success); };
    // Send the request again if the connection is lost: on many devices, the sign-in window that the player
    // has just used pauses the game.
    const Callback sendAgain =
        ForSamePlayer([=, this] { SendPlatformId(ids, isConfirmed, onFinish, repetitions - 1); });
    Send(Requests::PlayerSetPlatformIdMessage(ids.facebookId, ids.facebookToken, ids.appleId,
                                              ids.googlePlayId, isConfirmed),
         _gameplay.With(&model::Root::setPlatformId,
                        _gameplay.Await(finish, repetitions > 0 ? sendAgain : Callback())));
}

void SocialActions::SendFacebookFriends(std::span<const std::string> ids, ResultCallback onFinish) {
    SendOrPostpone(Requests::PlayerFacebookFriendsMessage(ids), std::move(onFinish));
}

void SocialActions::ClaimFacebookFriendsReward(std::int32_t rewardNo, ResultCallback onFinished) {
    Send(Requests::ClaimFacebookFriendsRewardMessage(rewardNo),
         _gameplay.With(&model::Root::player, std::move(onFinished)));
}

void SocialActions::SendFriendCode(std::string_view code, ResultCallback onFinish) {
    Send(Requests::PlayerUserFriendCodeMessage(code),
         _gameplay.With(&model::Root::friendCodeStatus, std::move(onFinish)));
}

void SocialActions::SendDeepLinks() {
    auto* const deepLinks = framework::FindService<DeepLinks>();
    const auto links = deepLinks ? deepLinks->TakeLinksString() : std::nullopt;
    // The links are cleared once the answer is there, whatever its result. The service is captured
    // as a plain pointer and has to outlive the request.
    if (links) Send(Requests::PlayerUseDeepLinkMessage(*links), [deepLinks](bool) { deepLinks->Clear(); });
}

}  // namespace game
