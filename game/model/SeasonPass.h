#pragma once

#include <set>
#include <unordered_map>
#include <utility>

#include "game/model/Rewards.h"

namespace game::model {

/// How far a player has come with the pass of the season.
class PlayerSeasonPassData : public framework::NodeOf<PlayerSeasonPassData> {
public:
    static void Describe(framework::NodeTable& table);

    bool IsPremiumActive(std::int64_t timestamp) const { return timestamp < ValueOf(expireTs); }
    bool IsTaken(std::int32_t no, bool premium) const;
    /// Changes this tree only; tiers begin at 1.
    void SetAsTaken(std::int32_t no, bool premium);

    framework::Leaf<std::int32_t> points;
    framework::Leaf<std::int32_t> pointsRank;
    /// One bit for each tier, which go round after 32.
    framework::Leaf<std::int32_t> takenNormal;
    framework::Leaf<std::int32_t> takenPremium;
    framework::Leaf<std::int64_t> expireTs;

    /// Tier and track of the claims that are on their way. They count as taken, whatever earlier answers say.
    std::set<std::pair<std::int32_t, bool>> claims;
};

class SpecialTierReward : public framework::NodeOf<SpecialTierReward, Reward> {
public:
    static void Describe(framework::NodeTable& table);

    std::int32_t isSpecial = 0;
};

/// A step of a season's pass.
class SeasonPassTier : public framework::NodeOf<SeasonPassTier> {
public:
    static void Describe(framework::NodeTable& table);

    bool IsSpecial() const { return premiumRewards && premiumRewards->isSpecial > 0; }
    /// What everybody gets, or what the premium pass adds.
    ItemConfigs GetRewards(bool premium) const;

    std::int32_t no = 0;
    std::int32_t seasonNo = 0;
    std::int32_t points = 0;
    std::shared_ptr<Reward> normalRewards;
    std::shared_ptr<SpecialTierReward> premiumRewards;
    std::int32_t isSpecialData = 0;
};

/// The tiers of all seasons.
class StaticSeasonPass : public framework::Array<SeasonPassTier> {
public:
    using Tiers = std::vector<std::shared_ptr<SeasonPassTier>>;

    /// Valid until the next update.
    const Tiers& Get(std::int32_t seasonNo) const;
    /// Null when the season has no tiers.
    std::shared_ptr<SeasonPassTier> GetLast(std::int32_t seasonNo) const;
    /// The first that the player has yet to reach, the last when there is none.
    std::shared_ptr<SeasonPassTier> GetFirst(const PlayerSeasonPassData* data, std::int32_t seasonNo) const;

    /// Each update clears first, too.
    void Clear() override;

private:
    mutable std::unordered_map<std::int32_t, Tiers> _cache;
};

}  // namespace game::model
