#pragma once

#include "framework/databinding/Map.h"
#include "game/model/Rewards.h"

namespace game::model {

/// A chest that can be opened during a season.
class SeasonChest : public framework::NodeOf<SeasonChest> {
public:
    static void Describe(framework::NodeTable& table);

    bool CanBeOpenedForKeys() const { return ValueOf(_openForKeys) > 0; }
    /// Whether the time is within the chest's period, including its first and its last second.
    bool AreMetRequirements(std::int64_t currentTimestamp) const;

    framework::Leaf<std::int64_t> id;
    /// 0 or less if there is no limit.
    framework::Leaf<std::int64_t> startTimestamp;
    framework::Leaf<std::int64_t> endTimestamp;

private:
    framework::Leaf<std::int32_t> _openForKeys;
};

class SeasonChestCollection : public framework::MapFromArray<std::int64_t, SeasonChest> {
protected:
    std::int64_t GetKey(const SeasonChest& chest) const override { return ValueOf(chest.id); }
};

/// The current season. When a new one begins, the chests of the previous season are removed.
class Season : public framework::NodeOf<Season> {
public:
    static void Describe(framework::NodeTable& table);

    framework::Leaf<std::int32_t> no;
    framework::Leaf<std::int64_t> startTimestamp;
    framework::Leaf<std::int64_t> endTimestamp;
    std::shared_ptr<SeasonChestCollection> chests;

protected:
    bool UpdateInternal(const framework::Bridge& other, bool keepDeleted) override;
};

class StaticSeasonBackground : public framework::NodeOf<StaticSeasonBackground> {
public:
    static void Describe(framework::NodeTable& table);

    std::uint64_t mainBackground = 0;
    std::uint64_t previewBannerBg = 0;
    std::uint64_t homeBg = 0;
};

/// A season's name and pictures.
class StaticSeason : public framework::NodeOf<StaticSeason> {
public:
    static void Describe(framework::NodeTable& table);

    framework::Text name;
    std::int32_t no = 0;
    std::shared_ptr<StaticSeasonBackground> background;
    std::uint64_t guildTrophyAssetId = 0;
    std::uint64_t playerTrophyAssetId = 0;
    std::uint64_t chestKeyIcon = 0;
};

class StaticSeasons : public framework::MapFromArray<std::int32_t, StaticSeason> {
protected:
    std::int32_t GetKey(const StaticSeason& season) const override { return season.no; }
};

/// Rewards for places in the players' ranking of a season.
class PlayerRankingRewards : public NumberedRewards {};

}  // namespace game::model
