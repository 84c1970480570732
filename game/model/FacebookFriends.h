#pragma once

#include "framework/databinding/Array.h"
#include "framework/databinding/Map.h"
#include "game/model/Rewards.h"

namespace game::model {

/// The player's Facebook friends who also play: their Facebook ids by player id.
class FacebookFriends : public framework::Map<std::int64_t, framework::Text> {};

class FacebookReward : public framework::NodeOf<FacebookReward, Reward> {
public:
    static void Describe(framework::NodeTable& table);

    ItemConfigs Get() const override;

    framework::Leaf<std::uint64_t> skinId1;
    framework::Leaf<std::uint64_t> skinId2;
};

/// A reward for connecting with Facebook, or for having enough friends there who also play.
class FacebookFriendsReward : public framework::NodeOf<FacebookFriendsReward> {
public:
    static void Describe(framework::NodeTable& table);

    std::int32_t requiredFriendsCount = 0;
    std::shared_ptr<FacebookReward> reward;
    /// Counted from 1.
    std::int32_t rewardNo = 0;
    /// Above 0 if the reward is for connecting with Facebook.
    framework::Leaf<std::int32_t> isForFbConnect;
};

class FacebookFriendsRewards : public framework::Array<FacebookFriendsReward> {
public:
    /// Null if there is none.
    std::shared_ptr<FacebookReward> GetRewardForFacebookConnect() const;
    /// Returns the next reward for friends that isn't taken yet, even if the player has too few friends for
    /// it. The lowest bit of `rewardsTakenBits` is reward 1. Null if all are taken.
    std::shared_ptr<FacebookFriendsReward> GetNextReward(std::uint64_t rewardsTakenBits) const;
};

}  // namespace game::model
