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

/// The name, duration and pictures of a boss event.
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

/// A bonus on the player's attacks in a boss event, usually for a limited time. `multiplier` is the bonus in
/// percent: 5 adds 5%.
class BossEventStreak : public framework::NodeOf<BossEventStreak> {
public:
    static void Describe(framework::NodeTable& table);

    framework::Leaf<float> multiplier;
    /// Missing if the streak doesn't end.
    framework::Leaf<std::int64_t> expiredTimestamp;
};

/// The player's streaks, by the id of the boss event's battle in `BattleLog`.
class BossEventStreaks : public framework::Map<std::int64_t, BossEventStreak> {
public:
    /// Null if there is no streak, or if it is over.
    std::shared_ptr<BossEventStreak> GetBossEventStreak(std::int64_t id, std::int64_t now) const;
};

}  // namespace game::model
