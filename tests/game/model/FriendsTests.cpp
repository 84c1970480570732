/*
 * Checks which friend reward is offered next, given a bit mask of those already taken, and that
 * the reward for connecting is found separately.
 */
#include "framework/databinding/Root.h"
#include "game/model/FacebookFriends.h"

namespace game::model {
namespace {

// Reward n is stored in bit n - 1, so 0b110 means that 2 and 3 are taken. Rewards 1 and 4 have a
// nonzero "for_fb_conn" and are passed over, which leaves 64. The order in the JSON does not
// matter.
TEST(FriendsRewardsTest, NextRewardIsTheLowestThatIsNotTaken) {
    const auto rewards = framework::ReadTree<FacebookFriendsRewards>(R"([
        {"no":4,"for_fb_conn":-1}, {"no":3,"required_friends_count":9}, {"no":1,"for_fb_conn":1,"reward":{"skin2":44}},
        {"no":2,"for_fb_conn":0}, {"no":64}])");
    const struct {
        std::uint64_t taken;
        std::int32_t next;
    } CASES[] = {{0, 2}, {0b1, 2}, {0b10, 3}, {0b100, 2}, {0b110, 64}, {1ull << 63 | 0b110, 0}};
    for (const auto& c : CASES) {
        const auto next = rewards->GetNextReward(c.taken);
        EXPECT_EQ(next ? next->rewardNo : 0, c.next) << c.taken;
    }

    const ItemConfigs items = rewards->GetRewardForFacebookConnect()->Get();
    ASSERT_EQ(items.size(), 1u);
    EXPECT_EQ(dynamic_cast<const SkinItemConfig&>(*items[0]).id, 44u);
    EXPECT_EQ(FacebookFriendsRewards().GetRewardForFacebookConnect(), nullptr);
}

}  // namespace
}  // namespace game::model
