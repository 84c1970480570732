#pragma once

#include "game/model/Rewards.h"

namespace game::model {

/// What there is to know of a chest.
class StaticChest : public framework::NodeOf<StaticChest> {
public:
    static void Describe(framework::NodeTable& table);

    bool AreMetRequirements(std::int32_t level) const;

    framework::Leaf<std::int64_t> id;
    framework::Leaf<framework::Text> name;
    framework::Leaf<std::uint64_t> shopPreviewId;
    framework::Leaf<std::uint64_t> backgroundId;
    framework::Leaf<std::uint64_t> chestAnimationId;
    framework::Leaf<std::uint64_t> background2Id;
    framework::Leaf<std::uint64_t> seasonChestBackground;
    framework::Leaf<std::uint64_t> chestPreviewAssetId;
    /// 0 for none.
    framework::Leaf<std::int32_t> requiredLevel;
    std::shared_ptr<framework::Array<std::uint64_t>> featuredItems;
    /// Gems for one opening, and for ten.
    framework::Leaf<std::int32_t> price;
    framework::Leaf<std::int32_t> priceX10;
    /// What may come out.
    std::shared_ptr<framework::Array<std::uint64_t>> energyRewards;
    std::shared_ptr<framework::Array<std::uint64_t>> gemRewards;
    std::shared_ptr<framework::Array<std::uint64_t>> skinRewards;
    std::shared_ptr<framework::Array<std::uint64_t>> xpRewards;
    /// By quality.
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

    /// Given in place of a skin that the player owned already.
    framework::Leaf<std::uint64_t> energyFromDuplicate;
};

/// What came out of the chests opened last.
class ChestResult : public framework::Array<ChestReward> {
public:
    /// All items the first time, none after that.
    ItemConfigs Claim();
    std::uint64_t GetEnergyFromDuplicates() const;

protected:
    void OnUpdate() override { _claimed = false; }

private:
    bool _claimed = false;
};

}  // namespace game::model
