#pragma once

#include "framework/databinding/Map.h"
#include "game/model/Rewards.h"

namespace game::model {

/// An announced boss event.
class BossEvent : public framework::NodeOf<BossEvent> {
public:
    static void Describe(framework::NodeTable& table);

    std::int32_t id = 0;
    std::int64_t startTimestamp = 0;
};

class BossEvents : public framework::Array<BossEvent> {
public:
    std::vector<std::shared_ptr<BossEvent>> GetFutureEvents(std::int64_t now) const;
};

/// What a boss event is called and looks like.
class StaticBossEvent : public framework::NodeOf<StaticBossEvent> {
public:
    static void Describe(framework::NodeTable& table);

    framework::Text name;
    std::int32_t duration = 0;
    std::int64_t id = 0;
    framework::Leaf<std::uint64_t> assetId;
    framework::Leaf<std::uint64_t> popupBackgroundAssetId;
    framework::Leaf<std::uint64_t> locationAssetId;
};

class StaticBossEvents : public framework::MapFromArray<std::int64_t, StaticBossEvent> {
protected:
    std::int64_t GetKey(const StaticBossEvent& definition) const override { return definition.id; }
};

class BossEventRewards : public NumberedRewards {};

/// What the player's attacks in a boss event are multiplied by for a while.
class BossEventStreak : public framework::NodeOf<BossEventStreak> {
public:
    static void Describe(framework::NodeTable& table);

    framework::Leaf<float> multiplier;
    /// A streak without one doesn't end.
    framework::Leaf<std::int64_t> expiredTimestamp;
};

/// By the id of the boss event.
class BossEventStreaks : public framework::Map<std::int64_t, BossEventStreak> {
public:
    /// Null also when the streak is over.
    std::shared_ptr<BossEventStreak> GetBossEventStreak(std::int64_t id, std::int64_t now) const;
};

}  // namespace game::model
