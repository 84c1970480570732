/*
 * Chooses between two marks for the friends button, based on the game settings, the Facebook link,
 * the friend and reward lists and the locally stored number of friends already seen. A claimable
 * reward takes precedence, so the two switches are never on together.
 */
#include "client/friends/FriendsPanelBadge.h"

#include "client/core/GameServices.h"
#include "client/friends/FacebookConnection.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/ControlNodes.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

void FriendsPanelBadge::Describe(engine::Descriptor<FriendsPanelBadge>& d) {
    using Mark = FriendsPanelBadge;
    d.RequiredFields<&Mark::_newFriendsSwitch, &Mark::_rewardToClaimSwitch, &Mark::_newFriendsCount>();
}

void FriendsPanelBadge::Refresh() {
    const auto* const settings = GameServices::Data(&Root::staticGameSettings);
    if (!settings || !settings->friendsTabEnabled || !FacebookConnection::IsLinked()) {
        _newFriendsSwitch->SetState(0);
        _rewardToClaimSwitch->SetState(0);
        return;
    }
    const auto* const friends = GameServices::Data(&Root::facebookFriends);
    const auto* const rewards = GameServices::Data(&Root::facebookFriendsRewards);
    const auto* const localData = GameServices::LocalData();
    const std::int32_t count = friends ? static_cast<std::int32_t>(friends->Value().Count()) : 0;
    // Without local data, all friends count as new. With 5 friends of whom 3 were seen, the result
    // is 2. If friends have gone since, it is negative and the switch below stays off.
    const std::int32_t fresh = count - (localData ? localData->seenFriendsCount.Get() : 0);
    const auto next = rewards ? rewards->GetNextReward(GameServices::Data(
                                    &Root::player, &game::model::Player::facebookRewardsTaken))
                              : nullptr;
    // No next reward means that there is nothing to claim, whatever the count.
    const bool hasReward = next && count >= next->requiredFriendsCount;
    _rewardToClaimSwitch->SetState(hasReward);
    _newFriendsSwitch->SetState(fresh > 0 && !hasReward);
    _newFriendsCount->SetText(fresh);
}

void FriendsPanelBadge::OnEnable() {
    Refreshed::OnEnable();
    FacebookConnection::GetFriends();
}

}  // namespace client
