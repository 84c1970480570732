/*
 * Fills the list of the season's best players and switches two notices above it. Enabling the tab
 * notes whether the ranking was seen before and runs Setup on the data at hand; each ranking event
 * then runs Setup again until the tab is disabled. The rows get a callback that ends the first
 * look and reaches every row through the list.
 */
#include "client/season/ranking/SeasonPlayersRankingTab.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "client/core/SeasonLookup.h"
#include "engine/canvas/Layout.h"
#include "framework/core/Bind.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/League.h"
#include "game/model/Root.h"
#include "game/model/SeasonPass.h"

namespace client {
namespace {

using game::model::Root;

// Without local data this counts as seen, so no rewards open unasked.
bool HasSeenRewards() {
    const auto* const localData = GameServices::LocalData();
    return !localData || localData->seenSeasonPlayerRankingRewards.Get();
}

/// Whether the values differ. A missing value isn't the same as 0.
template <class TLeaf>
bool Differ(const TLeaf& a, const TLeaf& b) {
    // Two missing values are equal, while 5 and 3, or 0 and a missing value, differ.
    return !a || !b ? a != b : a->Value() != b->Value();
}

bool IsRankingBlocked() {
    const auto* const pass = MySeasonPass();
    return pass && Differ(pass->points, pass->pointsRank);
}

}  // namespace

void SeasonPlayersRankingTab::Describe(engine::Descriptor<SeasonPlayersRankingTab>& d) {
    using Tab = SeasonPlayersRankingTab;
    d.RequiredFields<&Tab::_playersRanking, &Tab::_rankingBlocked, &Tab::_noRankingPointsSwitch>();
}

void SeasonPlayersRankingTab::DisableRewardsTooltip(int slotNo) {
    _isFirstLook = false;
    _playersRanking->ExecuteOnEach<PlayerSeasonRankingSlot>(
        [slotNo](PlayerSeasonRankingSlot& slot) { slot.DisableRewardsTooltip(slotNo); });
}

void SeasonPlayersRankingTab::OnEnable() {
    Listen(this);
    // Must come before Setup, which marks the rewards as seen.
    _isFirstLook = !HasSeenRewards();
    _hasScrolled = false;
    Setup(GameServices::Data(&Root::playersSeasonRanking));
}

void SeasonPlayersRankingTab::OnDisable() {
    StopListening(this);
}

void SeasonPlayersRankingTab::Setup(const game::model::PlayersSeasonRanking* seasonRanking) {
    const auto* const places = GameServices::Data(&Root::seasonRankingPosition);
    const std::int64_t me = MyId();
    const bool isBlocked = IsRankingBlocked();
    _rankingBlocked->SetState(isBlocked);
    // At most one notice is on: a blocked ranking hides this one. Missing ranking data counts as
    // having no place.
    _noRankingPointsSwitch->SetState(!isBlocked && (!places || places->Get(me) == 0));
    // Update the layout before filling the list, as the notices leave less height for it.
    engine::layout::RebuildNow(Owner());

    const std::vector<std::int64_t> ids =
        seasonRanking ? seasonRanking->Value() : std::vector<std::int64_t>();
    // The ids are copied into the function, so it doesn't depend on this call's local list.
    const auto setup = [this, me, ids](PlayerSeasonRankingSlot& slot, int i) {
        const std::int64_t id = ids[static_cast<std::size_t>(i)];
        const int place = i + 1;
        // An id of 0 never marks a row as the player's own, even if the player's id is still 0.
        slot.Setup(place, id, id != 0 && id == me, place == 1 && _isFirstLook,
                   framework::Bind<&SeasonPlayersRankingTab::DisableRewardsTooltip>(this));
    };
    _playersRanking->RebuildSlots<PlayerSeasonRankingSlot>(static_cast<int>(ids.size()), setup);
    // Scroll only once: later updates shouldn't move a list that the player has scrolled.
    const auto start = _isFirstLook ? ids.begin() : std::ranges::find(ids, me);
    // The exchange comes last, so the one scroll isn't used up while the player is missing from
    // the list. A player in third place gives index 2.
    if (me != 0 && start != ids.end() && !std::exchange(_hasScrolled, true))
        _playersRanking->ScrollTo(static_cast<int>(start - ids.begin()));
    // At the start of a season, nobody is ranked yet.
    auto* const localData = GameServices::LocalData();
    if (localData && !ids.empty()) localData->seenSeasonPlayerRankingRewards.Set(true);
}

}  // namespace client
