/*
 * Ties the reward fields to their data keys, turns skin ids into reward items, and finds the
 * connect reward or the next friends' reward that the bit mask doesn't mark as taken.
 */
#include "game/model/FacebookFriends.h"

namespace game::model {

namespace {

// Number 3 with the mask 0b101 tests bit 2, which is set, so it is taken. Numbers outside 1 to 64
// count as not taken, because a shift by a negative count or by 64 or more is undefined.
bool IsTaken(const FacebookFriendsReward& reward, std::uint64_t rewardsTakenBits) {
    constexpr std::int32_t BIT_COUNT = 64;
    const std::int32_t bit = reward.rewardNo - 1;
    return bit >= 0 && bit < BIT_COUNT && (rewardsTakenBits >> bit & 1) != 0;
}

}  // namespace

void FacebookReward::Describe(framework::NodeTable& table) {
    table.Add("skin1", &FacebookReward::skinId1);
    table.Add("skin2", &FacebookReward::skinId2);
}

ItemConfigs FacebookReward::Get() const {
    ItemConfigs items = Reward::Get();
    for (const auto& skin : {skinId1, skinId2}) {
        const std::uint64_t id = ValueOf(skin);
        if (id == 0) continue;
        items.push_back(std::make_shared<SkinItemConfig>(id, 1));
        items.back()->duplicate = IsDuplicate();
    }
    return items;
}

void FacebookFriendsReward::Describe(framework::NodeTable& table) {
    table.Add("required_friends_count", &FacebookFriendsReward::requiredFriendsCount);
    table.Add("reward", &FacebookFriendsReward::reward);
    table.Add("no", &FacebookFriendsReward::rewardNo);
    table.Add("for_fb_conn", &FacebookFriendsReward::isForFbConnect);
}

std::shared_ptr<FacebookReward> FacebookFriendsRewards::GetRewardForFacebookConnect() const {
    for (const auto& reward : Value())
        if (ValueOf(reward->isForFbConnect) > 0) return reward->reward;
    return nullptr;
}

std::shared_ptr<FacebookFriendsReward> FacebookFriendsRewards::GetNextReward(
    std::uint64_t rewardsTakenBits) const {
    std::shared_ptr<FacebookFriendsReward> next;
    // The search doesn't rely on the array's order. With rewards 3, 1, 2 and only bit 0 set, 3 is
    // kept first and then replaced by 2.
    for (const auto& reward : Value())
        if (ValueOf(reward->isForFbConnect) == 0 && !IsTaken(*reward, rewardsTakenBits) &&
            (!next || reward->rewardNo < next->rewardNo))
            next = reward;
    return next;
}

}  // namespace game::model
