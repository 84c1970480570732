/*
 * Works out which season pass rewards a player can still claim and finds the tiers of a season.
 * The player's side combines points, a bit mask for each kind of reward and the set of pending
 * claims. The static side filters its tiers by season on the first request and keeps the result
 * until the list is cleared.
 */
#include "game/model/SeasonPass.h"

#include <algorithm>

#include "framework/core/BitwiseUtils.h"

namespace game::model {

void PlayerSeasonPassData::Describe(framework::NodeTable& table) {
    table.Add("pts", &PlayerSeasonPassData::points);
    table.Add("ptsrank", &PlayerSeasonPassData::pointsRank);
    table.Add("tkn_n", &PlayerSeasonPassData::takenNormal);
    table.Add("tkn_p", &PlayerSeasonPassData::takenPremium);
    table.Add("ex", &PlayerSeasonPassData::expireTs);
}

bool PlayerSeasonPassData::IsTaken(std::int32_t no, bool premium) const {
    // Tiers count from 1 but bits from 0, so tier 3 is bit 2, which has the value 4.
    return claims.contains({no, premium}) ||
           framework::BitwiseUtils::GetBit(ValueOf(premium ? takenPremium : takenNormal), no - 1);
}

bool PlayerSeasonPassData::IsClaimable(const SeasonPassTier& tier, bool premium) const {
    // The check of `no` comes first and keeps the bit index from becoming negative. Missing points
    // count as enough.
    return tier.no > 0 && (!points || points->Value() >= tier.points) && !IsTaken(tier.no, premium);
}

void PlayerSeasonPassData::SetAsTaken(std::int32_t no, bool premium) {
    if (no < 1) return;
    framework::Leaf<std::int32_t>& taken = premium ? takenPremium : takenNormal;
    if (!taken) taken = std::make_shared<framework::Primitive<std::int32_t>>();
    // With tier 1 already taken the mask is 1; taking tier 3 makes it 5.
    taken->Update(framework::BitwiseUtils::SetBit(taken->Value(), no - 1, true));
}

void SpecialTierReward::Describe(framework::NodeTable& table) {
    table.Add("is_special", &SpecialTierReward::isSpecial);
}

void SeasonPassTier::Describe(framework::NodeTable& table) {
    table.Add("no", &SeasonPassTier::no);
    table.Add("season_no", &SeasonPassTier::seasonNo);
    table.Add("pts", &SeasonPassTier::points);
    table.Add("normal", &SeasonPassTier::normalRewards);
    table.Add("premium", &SeasonPassTier::premiumRewards);
    table.Add("is_special", &SeasonPassTier::isSpecialData);
}

ItemConfigs SeasonPassTier::GetRewards(bool premium) const {
    const Reward* const rewards = premium ? premiumRewards.get() : normalRewards.get();
    return rewards ? rewards->Get() : ItemConfigs();
}

const StaticSeasonPass::Tiers& StaticSeasonPass::Get(std::int32_t seasonNo) const {
    // A season without tiers is cached too, as an empty list. Adding another season doesn't
    // invalidate references returned earlier, because the map never moves its elements.
    const auto [cached, isNew] = _cache.try_emplace(seasonNo);
    if (isNew)
        std::ranges::copy_if(Value(), std::back_inserter(cached->second),
                             [seasonNo](const auto& tier) { return tier->seasonNo == seasonNo; });
    return cached->second;
}

std::shared_ptr<SeasonPassTier> StaticSeasonPass::GetLast(std::int32_t seasonNo) const {
    const Tiers& tiers = Get(seasonNo);
    return tiers.empty() ? nullptr : tiers.back();
}

std::shared_ptr<SeasonPassTier> StaticSeasonPass::GetFirst(const PlayerSeasonPassData* data,
                                                           std::int32_t seasonNo) const {
    if (!data || !data->points) return GetLast(seasonNo);
    const Tiers& tiers = Get(seasonNo);
    const std::int32_t points = data->points->Value();
    // Relies on the tiers being listed by rising points. With tiers at 100, 200 and 300, a player
    // with 200 points gets the one at 300.
    const auto next =
        std::ranges::find_if(tiers, [points](const auto& tier) { return tier->points > points; });
    return next == tiers.end() ? GetLast(seasonNo) : *next;
}

void StaticSeasonPass::Clear() {
    // The cache shares ownership of the tiers, so without this it would keep returning the old
    // ones.
    _cache.clear();
    Array::Clear();
}

}  // namespace game::model
