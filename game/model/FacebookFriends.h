#pragma once

#include "framework/databinding/Array.h"
#include "framework/databinding/Map.h"
#include "game/model/Rewards.h"

namespace game::model {

/// The player's Facebook friends who play too: their ids there by the ids here.
class FacebookFriends : public framework::Map<std::int64_t, framework::Text> {};

class FacebookReward : public framework::NodeOf<FacebookReward, Reward> {
public:
    static void Describe(framework::NodeTable& table);

    ItemConfigs Get() const override;

    framework::Leaf<std::uint64_t> skinId1;
    framework::Leaf<std::uint64_t> skinId2;
};

/// Earned by connecting with Facebook, or by having enough friends there who play.
class FacebookFriendsReward : public framework::NodeOf<FacebookFriendsReward> {
public:
    static void Describe(framework::NodeTable& table);

    std::int32_t requiredFriendsCount = 0;
    std::shared_ptr<FacebookReward> reward;
    /// From 1 on.
    std::int32_t rewardNo = 0;
    /// Above 0 for the one that is earned by connecting.
    framework::Leaf<std::int32_t> isForFbConnect;
};

class FacebookFriendsRewards : public framework::Array<FacebookFriendsReward> {
public:
    /// Null when there is none.
    std::shared_ptr<FacebookReward> GetRewardForFacebookConnect() const;
    /// The next one for friends, which may need more of them. The lowest bit stands for reward 1. Null when
    /// all are taken.
    std::shared_ptr<FacebookFriendsReward> GetNextReward(std::uint64_t rewardsTakenBits) const;
};

}  // namespace game::model
