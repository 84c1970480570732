#pragma once

#include "game/model/Rewards.h"

namespace game::model {

/// The definition of a chest: its pictures, its prices and what it may contain.
class StaticChest : public framework::NodeOf<StaticChest> {
public:
    static void Describe(framework::NodeTable& table);

    /// Whether players of this level can open the chest.
    bool AreMetRequirements(std::int32_t level) const;

    framework::Leaf<std::int64_t> id;
    framework::Leaf<framework::Text> name;
    framework::Leaf<std::uint64_t> shopPreviewId;
    framework::Leaf<std::uint64_t> backgroundId;
    framework::Leaf<std::uint64_t> chestAnimationId;
    framework::Leaf<std::uint64_t> background2Id;
    framework::Leaf<std::uint64_t> seasonChestBackground;
    framework::Leaf<std::uint64_t> chestPreviewAssetId;
    /// 0 if there is no required level.
    framework::Leaf<std::int32_t> requiredLevel;
    std::shared_ptr<framework::Array<std::uint64_t>> featuredItems;
    /// The price in gems for opening one chest, and for opening ten.
    framework::Leaf<std::int32_t> price;
    framework::Leaf<std::int32_t> priceX10;
    /// Possible contents: amounts, and the ids of skins.
    std::shared_ptr<framework::Array<std::uint64_t>> energyRewards;
    std::shared_ptr<framework::Array<std::uint64_t>> gemRewards;
    std::shared_ptr<framework::Array<std::uint64_t>> skinRewards;
    std::shared_ptr<framework::Array<std::uint64_t>> xpRewards;
    /// The chance of each quality, lowest quality first.
    std::shared_ptr<framework::Array<float>> chances;
};

class StaticChests : public framework::Array<StaticChest> {
public:
    /// Null for an unknown chest.
    std::shared_ptr<StaticChest> GetChest(std::int64_t id) const;
};

class ChestReward : public framework::NodeOf<ChestReward, Reward> {
public:
    static void Describe(framework::NodeTable& table);

    bool IsDuplicate() const override { return ValueOf(energyFromDuplicate) != 0; }

    /// The energy that the player gets instead of a skin that they already own.
    framework::Leaf<std::uint64_t> energyFromDuplicate;
};

/// The contents of the chests that were opened last.
class ChestResult : public framework::Array<ChestReward> {
public:
    /// Returns all items on the first call after an update, and none after that.
    ItemConfigs Claim();
    std::uint64_t GetEnergyFromDuplicates() const;

protected:
    void OnUpdate() override { _claimed = false; }

private:
    bool _claimed = false;
};

}  // namespace game::model
