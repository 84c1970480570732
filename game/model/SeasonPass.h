#pragma once

#include <set>
#include <unordered_map>
#include <utility>

#include "game/model/Rewards.h"

namespace game::model {

class SeasonPassTier;

/// A player's progress in the season pass.
class PlayerSeasonPassData : public framework::NodeOf<PlayerSeasonPassData> {
public:
    static void Describe(framework::NodeTable& table);

    bool IsPremiumActive(std::int64_t timestamp) const { return timestamp < ValueOf(expireTs); }
    bool IsTaken(std::int32_t no, bool premium) const;
    /// Whether the player has reached the tier and hasn't taken this reward yet. False for a tier that the
    /// server has just replaced, because that has emptied it.
    bool IsClaimable(const SeasonPassTier& tier, bool premium) const;
    /// Changes only the state tree, not the server's data. `no` is counted from 1.
    void SetAsTaken(std::int32_t no, bool premium);

    framework::Leaf<std::int32_t> points;
    framework::Leaf<std::int32_t> pointsRank;
    /// One bit for each tier. Tier 33 uses the first bit again.
    framework::Leaf<std::int32_t> takenNormal;
    framework::Leaf<std::int32_t> takenPremium;
    framework::Leaf<std::int64_t> expireTs;

    /// The claims whose responses are pending: the tier, and whether it is the premium reward. They count as
    /// taken, even if older responses say otherwise.
    std::set<std::pair<std::int32_t, bool>> claims;
};

class SpecialTierReward : public framework::NodeOf<SpecialTierReward, Reward> {
public:
    static void Describe(framework::NodeTable& table);

    std::int32_t isSpecial = 0;
};

/// A tier of a season's pass.
class SeasonPassTier : public framework::NodeOf<SeasonPassTier> {
public:
    static void Describe(framework::NodeTable& table);

    bool IsSpecial() const { return premiumRewards && premiumRewards->isSpecial > 0; }
    /// The rewards for all players or, with `premium`, those that the premium pass adds.
    ItemConfigs GetRewards(bool premium) const;

    std::int32_t no = 0;
    std::int32_t seasonNo = 0;
    std::int32_t points = 0;
    std::shared_ptr<Reward> normalRewards;
    std::shared_ptr<SpecialTierReward> premiumRewards;
    std::int32_t isSpecialData = 0;
};

/// The tiers of the season passes, possibly of several seasons.
class StaticSeasonPass : public framework::Array<SeasonPassTier> {
public:
    using Tiers = std::vector<std::shared_ptr<SeasonPassTier>>;

    /// Valid until the next update.
    const Tiers& Get(std::int32_t seasonNo) const;
    /// Null if the season has no tiers.
    std::shared_ptr<SeasonPassTier> GetLast(std::int32_t seasonNo) const;
    /// Returns the first tier that the player hasn't reached, or the last tier if there is none or the
    /// player's points aren't known.
    std::shared_ptr<SeasonPassTier> GetFirst(const PlayerSeasonPassData* data, std::int32_t seasonNo) const;

    /// Every update calls this first.
    void Clear() override;

private:
    mutable std::unordered_map<std::int32_t, Tiers> _cache;
};

}  // namespace game::model
