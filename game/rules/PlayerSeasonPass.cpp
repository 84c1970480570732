/*
 * Finds the pass tiers that can be claimed or reached next, and decides when the badge shows. The
 * queries compare the player's points with the current season's tiers, in list order. Player
 * updates feed the badge: a change in points stores its time, and signs of a new season reset the
 * stored milestone to 0. The first update after a start or an account change only records the
 * points.
 */
#include "game/rules/PlayerSeasonPass.h"

#include <algorithm>
#include <ranges>

#include "game/localdata/StoredTime.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "game/model/Season.h"

namespace game {
namespace {

// Takes a forwarding reference so that both the tier list and a temporary reversed view of it can
// be searched.
template <class Tiers, class Match>
PlayerSeasonPass::Tier FindFirst(Tiers&& tiers, const Match& match) {
    const auto found = std::ranges::find_if(tiers, match);
    return found == std::ranges::end(tiers) ? nullptr : *found;
}

}  // namespace

PlayerSeasonPass::PlayerSeasonPass(const model::Root& data, LocalDataManager& localDataManager,
                                   framework::EventsHub* eventsHub)
    : _data(data), _localDataManager(localDataManager) {
    if (eventsHub) eventsHub->Subscribe<model::Player>(this);
}

bool PlayerSeasonPass::CanBeClaimed(const model::SeasonPassTier* tier, bool includePremium) const {
    const model::PlayerSeasonPassData* const pass = GetPassData();
    if (!tier || !pass || ValueOf(pass->points) < tier->points) return false;
    // The normal reward alone is enough, whatever `includePremium` is. The premium one matters
    // only once the normal one is taken.
    if (!pass->IsTaken(tier->no, false)) return true;
    return includePremium && pass->IsPremiumActive(_data.GetServerTime()) && !pass->IsTaken(tier->no, true);
}

PlayerSeasonPass::Tier PlayerSeasonPass::GetFirstToClaim(bool includePremium) const {
    return FindFirst(GetTiers(), [&](const Tier& tier) { return CanBeClaimed(tier.get(), includePremium); });
}

PlayerSeasonPass::Tier PlayerSeasonPass::GetLastToClaim(bool includePremium) const {
    return FindFirst(std::views::reverse(GetTiers()),
                     [&](const Tier& tier) { return CanBeClaimed(tier.get(), includePremium); });
}

PlayerSeasonPass::Tier PlayerSeasonPass::GetFirstToReach() const {
    const model::PlayerSeasonPassData* const pass = GetPassData();
    const std::int32_t points = pass ? ValueOf(pass->points) : 0;
    const auto& tiers = GetTiers();
    // With tiers at 100, 200 and 300 points, a player with 200 gets the tier at 300, because
    // reaching a tier takes no more than its exact points. This relies on the tiers being listed
    // by rising points.
    const Tier next = FindFirst(tiers, [points](const Tier& tier) { return tier->points > points; });
    // The check for an empty list protects `back()`, which needs at least one tier.
    return next || tiers.empty() ? next : tiers.back();
}

bool PlayerSeasonPass::ShouldShowBadge() const {
    const std::int64_t seen =
        PlausibleTimeOrZero(_localDataManager.seasonPassPanelSeenTs.Get(), _data.GetServerTime());
    // Opening the panel at or after the last change of points hides the badge until they change
    // again.
    if (seen >= _localDataManager.seasonPointsChangedTs.Get()) return false;
    const Tier last = GetLastToClaim(false);
    return last && last->no > _localDataManager.seasonPassLastReachedMilestoneNo.Get();
}

void PlayerSeasonPass::OnEvent(const model::Player& player) {
    const std::int64_t id = ValueOf(player.id);
    // Points of another account must not be compared with this one's, or the switch would look
    // like a gain or a new season.
    if (std::exchange(_cachedPlayerId, id) != id) _cachedPoints.reset();
    if (!player.seasonPassData) return;
    std::optional<std::int32_t> points;
    if (player.seasonPassData->points) points = player.seasonPassData->points->Value();
    // Most seasons end while the game is closed, so the game doesn't notice that the points were reset. But a
    // milestone that the player hasn't reached must be from an earlier season.
    auto& milestone = _localDataManager.seasonPassLastReachedMilestoneNo;
    // If the stored milestone is tier 5 at 500 points and the player has 120, the milestone is
    // reset. This needs no previous points, so it also works on the first update.
    const auto isAhead = [&](const Tier& tier) {
        return points && tier->points > *points && tier->no == milestone.Get();
    };
    if (std::ranges::any_of(GetTiers(), isAhead)) milestone.Set(0);
    const std::optional<std::int32_t> previous = std::exchange(_cachedPoints, points);
    if (!previous || previous == points) return;
    _localDataManager.seasonPointsChangedTs.Set(_data.GetServerTime());
    // Falling from 900 to 20 points means that a new season has begun. If the points are missing,
    // the time is stored but the milestone stays.
    if (points && *points < *previous) milestone.Set(0);
}

const model::PlayerSeasonPassData* PlayerSeasonPass::GetPassData() const {
    return _data.player ? _data.player->seasonPassData.get() : nullptr;
}

const model::StaticSeasonPass::Tiers& PlayerSeasonPass::GetTiers() const {
    // Static because the method returns a reference, which must stay valid after the call.
    static const model::StaticSeasonPass::Tiers NONE;
    if (!_data.staticSeasonPass) return NONE;
    return _data.staticSeasonPass->Get(_data.season ? ValueOf(_data.season->no) : 0);
}

}  // namespace game
