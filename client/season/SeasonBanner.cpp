/*
 * Shows the places in the rankings and the progress along the season pass, both from the data that
 * `GameServices` holds at the moment. Enabling the banner also requests the league's statistics.
 * The progress part first chooses two tiers, a base and a target, and then derives the bar, the
 * texts, the claim state and the rewards from them.
 */
#include "client/season/SeasonBanner.h"

#include <algorithm>
#include <iterator>

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "client/core/SeasonLookup.h"
#include "client/rewards/RewardSlots.h"
#include "game/actions/Gameplay.h"
#include "game/model/Root.h"
#include "game/rules/PlayerSeasonPass.h"

namespace client {

using game::model::Root;

namespace {

/// Returns the tier's rewards that the player has claimed, or those still to be claimed. Premium rewards are
/// included only if the player has the premium pass.
game::model::ItemConfigs RewardsOf(const game::model::SeasonPassTier* tier, bool areTaken) {
    if (!tier) return {};
    const auto* const pass = MySeasonPass();
    game::model::ItemConfigs rewards;
    // Free and premium rewards are tested separately, as a player may have claimed one kind of a
    // tier but not the other.
    for (const bool isPremium : {false, true}) {
        // Without a pass nothing counts as taken, so a request for the claimed rewards returns an
        // empty list.
        const bool isTaken = pass && pass->IsTaken(tier->no, isPremium);
        if (isTaken == areTaken && (!isPremium || HasPremiumPass()))
            std::ranges::copy(tier->GetRewards(isPremium), std::back_inserter(rewards));
    }
    return SumRewards(rewards);
}

}  // namespace

void SeasonBanner::Describe(engine::Descriptor<SeasonBanner>& d) {
    using Banner = SeasonBanner;
    d.RequiredFields<&Banner::_guildBanner, &Banner::_guildPlace, &Banner::_isGuildRankedSwitch,
                     &Banner::_playerPlace, &Banner::_isOnPlayerRankingSwitch, &Banner::_progressBar,
                     &Banner::_progress, &Banner::_progressTextSwitch, &Banner::_rewards,
                     &Banner::_claimSwitch>();
    d.Methods<&Banner::RequestPlaces>();
}

void SeasonBanner::RequestPlaces() {
    if (auto* const game = GameServices::Gameplay()) game->seasonActions.GetLeagueStats();
}

void SeasonBanner::Refresh() {
    RefreshRankingPlace();
    RefreshSeasonPointsProgress();
}

void SeasonBanner::OnEnable() {
    Refreshed::OnEnable();
    RequestPlaces();
}

void SeasonBanner::RefreshRankingPlace() {
    const auto* const guilds = GameServices::Data(&Root::leagueStats);
    const auto* const players = GameServices::Data(&Root::seasonRankingPosition);
    // Place 0 means unranked. It also stands in for missing statistics, so both switches stay off
    // until the data is there.
    const std::int32_t guildPlace = guilds ? guilds->GetGuildPlace(MyGuildId()) : 0;
    const std::int32_t playerPlace = players ? players->Get(MyId()) : 0;
    _guildPlace->SetText(guildPlace);
    _isGuildRankedSwitch->SetState(guildPlace > 0);
    _playerPlace->SetText(playerPlace);
    _isOnPlayerRankingSwitch->SetState(playerPlace > 0);
    _guildBanner->Setup(MyGuildId());
}

void SeasonBanner::RefreshSeasonPointsProgress() {
    auto* const game = GameServices::Gameplay();
    const auto* const pass = game ? &game->PlayerSeasonPass() : nullptr;
    game::PlayerSeasonPass::Tier base;
    game::PlayerSeasonPass::Tier target;
    if (pass) target = pass->GetLastToClaim(false);
    // If there is no badge to show, the tier from `GetLastToClaim` becomes the base and the one
    // from `GetFirstToReach` the target. Otherwise the base stays empty and the bar starts from 0
    // points.
    if (pass && !pass->ShouldShowBadge()) base = std::exchange(target, pass->GetFirstToReach());

    const std::int32_t points = MySeasonPoints();
    const std::int32_t needed = target ? target->points : 0;
    const std::int32_t start = base ? base->points : 0;
    // The bar covers only the stretch between the two tiers: with 250 points, a base at 200 and a
    // target at 300, it shows 50 / 100 = 0.5. Without a target `needed` is 0, and `std::max` keeps
    // the divisor from becoming zero or negative.
    _progressBar->SetValue(static_cast<float>(points - start) /
                           static_cast<float>(std::max(1, needed - start)));
    const bool canClaim = pass && pass->CanBeClaimed(target.get(), true);
    _claimSwitch->SetState(canClaim);
    // A claimable tier comes first. Otherwise the comparison gives 0 or 1, and it gives 1 without
    // a target, as `needed` is 0 then.
    _progressTextSwitch->SetState(canClaim ? 2 : points >= needed);
    _progress->SetText(points, needed);
    // If the points suffice but nothing can be claimed, the banner shows the tier's claimed
    // rewards instead of the open ones.
    const bool areTaken = points >= needed && !canClaim;
    SetupRewards(_rewards, RewardsOf(target.get(), areTaken), areTaken);
}

}  // namespace client
