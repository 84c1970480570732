/*
 * Shows the player's friends and the progress to the next reward for inviting them, and claims
 * that reward. Opening the panel requests the friends and draws the present data at once.
 * `Refresh` passes the number of friends to `ShowNextReward`, which picks `_nextReward`; claiming
 * and the preview slots both work with that choice. `_isClaiming` keeps the claim button off while
 * a claim is on its way, even if new data causes a redraw.
 */
#include "client/friends/FriendsPanel.h"

#include <algorithm>

#include "client/core/GameServices.h"
#include "client/core/HeldValues.h"
#include "client/core/TranslateOr.h"
#include "client/friends/FacebookConnection.h"
#include "client/friends/FriendSlot.h"
#include "engine/render/View.h"
#include "framework/core/Bind.h"
#include "framework/services/social/IFacebook.h"
#include "framework/ui/SharingUtils.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/ControlNodes.h"
#include "game/model/Root.h"

namespace client {

using game::model::FacebookFriendsReward;
using game::model::Root;

namespace {

game::model::ItemConfigs GetRewards(const FacebookFriendsReward& reward) {
    // A reward without items gives an empty list, so callers can loop over it without a check.
    return reward.reward ? reward.reward->Get() : game::model::ItemConfigs();
}

/// Returns how many friends the last reward requires. Empty if there are no rewards.
std::optional<std::int32_t> MostFriendsRequired() {
    const auto* const rewards = GameServices::Data(&Root::facebookFriendsRewards);
    std::shared_ptr<FacebookFriendsReward> last;
    if (!rewards) return std::nullopt;
    // The last reward is the one with the highest number, wherever it stands in the list. If
    // rewards 1, 3 and 2 require 5, 20 and 10 friends, the result is 20. Rewards for connecting
    // the account don't count.
    for (const auto& reward : rewards->Value())
        if (reward && ValueOf(reward->isForFbConnect) <= 0 && (!last || reward->rewardNo > last->rewardNo))
            last = reward;
    return last ? std::optional(last->requiredFriendsCount) : std::nullopt;
}

// Only these three kinds have a counter to fly to. A null item or one of another kind gives an
// empty result.
std::optional<PlayerValue> CounterOf(const game::model::ItemConfig* item) {
    if (dynamic_cast<const game::model::EnergyItemConfig*>(item)) return PlayerValue::Energy;
    if (dynamic_cast<const game::model::XpItemConfig*>(item)) return PlayerValue::Xp;
    if (dynamic_cast<const game::model::GemItemConfig*>(item)) return PlayerValue::Gems;
    return std::nullopt;
}

}  // namespace

void FriendsPanel::Describe(engine::Descriptor<FriendsPanel>& d) {
    using Panel = FriendsPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_slots, &Panel::_noFriendsSwitch, &Panel::_progressBar, &Panel::_friends,
                     &Panel::_canBeClaimedSwitch, &Panel::_allRewardsClaimedSwitch, &Panel::_rewardSlots>();
    d.Methods<&Panel::ClaimFriendsReward, &Panel::OnClickInviteViaFacebook, &Panel::OnClickInvite>();
}

void FriendsPanel::RequestRefreshedData() {
    FacebookConnection::GetFriends();
}

void FriendsPanel::Refresh() {
    const auto* const player = GameServices::Data(&Root::player);
    // Without a linked account, the list is treated as absent even if the data still holds one.
    const auto* const friends =
        player && player->IsConnectedToFacebook() ? GameServices::Data(&Root::facebookFriends) : nullptr;
    const auto count = static_cast<std::int32_t>(friends ? friends->Value().Count() : 0);
    auto* const localData = GameServices::LocalData();
    // Only a real list updates the stored count; otherwise an unlinked account would reset it to
    // 0.
    if (friends && localData) localData->seenFriendsCount.Set(count);
    ShowFriends(friends);
    ShowNextReward(count);
}

void FriendsPanel::ClaimFriendsReward() {
    auto* const game = GameServices::Gameplay();
    if (!_nextReward || !game) return;
    // Set before the request, because a refresh during it would otherwise turn the button on
    // again.
    _isClaiming = true;
    _canBeClaimedSwitch->SetState(0);
    // Keeps its own reference to the reward, since a refresh may replace `_nextReward` before the
    // answer comes.
    const auto finish = [this, reward = _nextReward](bool success) {
        // Cleared before `Refresh`, so that the next reward can be claimed at once if there are
        // enough friends.
        _isClaiming = false;
        if (success) OnClaimed(*reward);
        Refresh();
    };
    game->socialActions.ClaimFacebookFriendsReward(_nextReward->rewardNo,
                                                   game->Await(framework::Bind(this, finish)));
}

void FriendsPanel::OnClickInviteViaFacebook() {
    auto* const facebook = GameServices::GetService<framework::IFacebook>();
    const auto* const settings = GameServices::Data(&Root::staticGameSettings);
    if (facebook && settings && !settings->shareLink.value_or("").empty())
        facebook->ShareLink(*settings->shareLink);
}

void FriendsPanel::OnClickInvite() {
    const auto* const settings = GameServices::Data(&Root::staticGameSettings);
    if (!settings) return;
    const std::string title = settings->shareTitle.value_or("");
    // The title is passed twice: as the key to translate and as the text to fall back on.
    framework::SharingUtils::Share(TranslateOr(title, title), settings->shareLink.value_or(""));
}

void FriendsPanel::OnEnable() {
    Listen(this);
    FacebookConnection::GetFriends();
    Refresh();
}

void FriendsPanel::ShowFriends(const game::model::FacebookFriends* friends) const {
    std::vector<std::int64_t> ids;
    if (friends)
        for (const auto& [id, account] : friends->Value()) ids.push_back(id);
    // Says that there are no friends only once the list has loaded. Until then an empty list
    // proves nothing.
    _noFriendsSwitch->SetState(friends && friends->IsLoaded() && ids.empty());
    _slots->RebuildSlots<FriendSlot>(ids, [](FriendSlot& slot, std::int64_t id) { slot.Setup(id); });
}

void FriendsPanel::ShowNextReward(int friendsCount) {
    const auto* const rewards = GameServices::Data(&Root::facebookFriendsRewards);
    _nextReward = rewards ? rewards->GetNextReward(
                                GameServices::Data(&Root::player, &game::model::Player::facebookRewardsTaken))
                          : nullptr;
    // 0 stands for having no reward left. A reward that requires no friends is treated the same
    // way, which also keeps the division below from dividing by zero.
    const std::int32_t required = _nextReward ? _nextReward->requiredFriendsCount : 0;
    _allRewardsClaimedSwitch->SetState(required <= 0);
    _canBeClaimedSwitch->SetState(!_isClaiming && required > 0 && friendsCount >= required);
    if (required <= 0) {
        // With nothing left to claim, the count appears next to what the last reward required, and
        // the bar is full.
        _friends->SetText(friendsCount, MostFriendsRequired());
        return _progressBar->SetValue(1);
    }
    SetupRewardPreviewSlots();
    _friends->SetText(friendsCount, required);
    // With 3 of 5 friends the bar gets 0.6. Without the casts, integer division would give 0.
    _progressBar->SetValue(static_cast<float>(friendsCount) / static_cast<float>(required));
}

// Needs a `_nextReward`; `ShowNextReward` calls this only after ruling out that there is none.
void FriendsPanel::SetupRewardPreviewSlots() const {
    const game::model::ItemConfigs items = GetRewards(*_nextReward);
    for (std::size_t i = 0; i < _rewardSlots.size(); ++i) {
        const bool isUsed = i < items.size();
        if (isUsed) _rewardSlots[i]->Setup(items[i].get());
        // Hides the slot's parent, so what surrounds an unused slot goes too. Items beyond the
        // last slot aren't shown.
        _rewardSlots[i]->Owner().Parent()->SetActive(isUsed);
    }
}

// Must run before the refresh that follows a claim, while the slots still show this reward: item
// `i` flies from slot `i`.
void FriendsPanel::OnClaimed(const FacebookFriendsReward& reward) const {
    const game::model::ItemConfigs items = GetRewards(reward);
    for (std::size_t i = 0; i < items.size(); ++i) {
        const auto counter = CounterOf(items[i].get());
        if (!counter) continue;
        // An item without a slot starts from the world's origin.
        const engine::Vec3 start =
            i < _rewardSlots.size() ? _rewardSlots[i]->Owner().WorldPosition() : engine::Vec3();
        HeldValues::FlyIn({*counter}, engine::View::Main().ToScreen(start));
    }
}

}  // namespace client
