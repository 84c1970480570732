#pragma once

#include "framework/databinding/Array.h"
#include "framework/databinding/NodeOf.h"
#include "framework/databinding/Primitive.h"
#include "game/model/ItemConfigs.h"

namespace game::model {

class Player;

/// What the server grants, wherever it does so.
class Reward : public framework::NodeOf<Reward> {
public:
    static void Describe(framework::NodeTable& table);

    /// Whether it stands for something that the player owns already.
    virtual bool IsDuplicate() const { return false; }
    virtual ItemConfigs Get() const;
    /// How much experience the percentage is for this player.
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

/// Comes when the player has reached a new level.
class LevelUpRewards : public framework::NodeOf<LevelUpRewards> {
public:
    static void Describe(framework::NodeTable& table);

    /// A tutorial that is running keeps them.
    void Clear() override;
    /// Those of the next level take their place in the tree, and may come before these are shown.
    std::shared_ptr<const LevelUpRewards> Copy() const;

    /// Whether a roll in the same update led to it; its own screen then tells.
    bool wasBattleMove = false;
    framework::Leaf<std::int64_t> energy;
    framework::Leaf<std::int64_t> gems;
    std::shared_ptr<LevelUpStatChange> attack;
    std::shared_ptr<LevelUpStatChange> crit;
};

/// A reward for a place or a step, by its number.
class NumberedReward : public framework::NodeOf<NumberedReward> {
public:
    static void Describe(framework::NodeTable& table);

    std::int32_t no = 0;
    std::shared_ptr<Reward> reward;
};

class NumberedRewards : public framework::Array<NumberedReward> {
public:
    /// Null when there is no such number.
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
