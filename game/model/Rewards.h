#pragma once

#include "framework/databinding/Array.h"
#include "framework/databinding/NodeOf.h"
#include "framework/databinding/Primitive.h"
#include "game/model/ItemConfigs.h"

namespace game::model {

class Player;

/// A reward from the server. It can contain several items.
class Reward : public framework::NodeOf<Reward> {
public:
    static void Describe(framework::NodeTable& table);

    /// Whether the player already owned the reward's item and gets energy instead. Only chests report this.
    virtual bool IsDuplicate() const { return false; }
    virtual ItemConfigs Get() const;
    /// Converts `xpPercent` into XP for this player's level.
    std::uint64_t GetExactXpFromXpPercent(const Player* player) const;

    framework::Leaf<std::uint64_t> skinId;
    framework::Leaf<std::uint64_t> gems;
    framework::Leaf<std::uint64_t> energy;
    framework::Leaf<std::uint64_t> xp;
    framework::Leaf<std::uint64_t> attackPoints;
    framework::Leaf<float> xpPercent;
    std::shared_ptr<framework::Array<std::uint64_t>> skins;
    framework::Leaf<std::uint64_t> seasonPassPoints;
};

class LevelUpStatChange : public framework::NodeOf<LevelUpStatChange> {
public:
    static void Describe(framework::NodeTable& table);

    std::int64_t previous = 0;
    std::int64_t current = 0;
};

/// The rewards for a new level, sent when the player has reached it.
class LevelUpRewards : public framework::NodeOf<LevelUpRewards> {
public:
    static void Describe(framework::NodeTable& table);

    /// Does nothing during a tutorial.
    void Clear() override;
    /// Returns a copy of the server's data, because the next level-up overwrites this node, perhaps before
    /// its rewards have been shown.
    std::shared_ptr<const LevelUpRewards> Copy() const;

    /// Whether the update also contained a roll. The level-up is then shown after the roll's result.
    bool wasBattleMove = false;
    framework::Leaf<std::int64_t> energy;
    framework::Leaf<std::int64_t> gems;
    std::shared_ptr<LevelUpStatChange> attack;
    std::shared_ptr<LevelUpStatChange> crit;
};

/// A reward that is identified by a number, such as a place in a ranking.
class NumberedReward : public framework::NodeOf<NumberedReward> {
public:
    static void Describe(framework::NodeTable& table);

    std::int32_t no = 0;
    std::shared_ptr<Reward> reward;
};

class NumberedRewards : public framework::Array<NumberedReward> {
public:
    /// Null if there is no such number.
    std::shared_ptr<NumberedReward> Get(std::int32_t no) const;
};

class DailyLoginReward : public framework::NodeOf<DailyLoginReward> {
public:
    static void Describe(framework::NodeTable& table);

    std::int32_t no = 0;
    std::uint8_t day = 0;
    std::shared_ptr<Reward> reward;
};

class DailyLoginRewards : public framework::Array<DailyLoginReward> {};

}  // namespace game::model
