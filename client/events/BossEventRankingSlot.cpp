/*
 * Fills one reusable row of the ranking from a place and a fighter's log. `Setup` stores both
 * before it calls the methods that show them, since these read the stored values. The rewards are
 * looked up by place and kept in `_rewardItems`, from which `ShowRewards` builds the tooltip's
 * slots on demand. When profiles arrive, `Refresh` updates just the guild banner.
 */
#include "client/events/BossEventRankingSlot.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "client/rewards/ItemSlot.h"
#include "game/model/BossEvents.h"
#include "game/model/Fighters.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

namespace {

constexpr std::int32_t MEDALS = 3;
// The state of `_place` that follows those of the medals, so 4.
constexpr std::int32_t REWARDED = MEDALS + 1;

// Returns an empty list if the data, the entry for the place or its reward is missing, so callers
// need no null checks.
game::model::ItemConfigs FindRewards(std::int32_t place) {
    const auto* const rewards = GameServices::Data(&Root::bossEventRewards);
    const auto found = rewards ? rewards->Get(place) : nullptr;
    return found && found->reward ? found->reward->Get() : game::model::ItemConfigs();
}

}  // namespace

void BossEventRankingSlot::Describe(engine::Descriptor<BossEventRankingSlot>& d) {
    using Slot = BossEventRankingSlot;
    d.RequiredFields<&Slot::_myHero, &Slot::_avatar, &Slot::_name, &Slot::_guildBanner, &Slot::_place,
                     &Slot::_placeLabel, &Slot::_score, &Slot::_hasRewards, &Slot::_rewardsTooltip,
                     &Slot::_rewards>();
    d.Fields<&Slot::_lastRewardShownPlace>();
    d.Methods<&Slot::ShowRewards>();
}

void BossEventRankingSlot::Setup(std::int32_t place, std::shared_ptr<const game::model::FighterLog> fighter) {
    _fighter = std::move(fighter);
    // Stores the new place and compares the old one in a single step. Setting up the same place
    // again leaves an open tooltip open.
    if (std::exchange(_no, place) != place) _rewardsTooltip->Close();
    ShowFighter();
    ShowPlace();
    SetupGuildBanner();
}

std::int64_t BossEventRankingSlot::FighterId() const {
    return _fighter ? ValueOf(_fighter->id) : 0;
}

void BossEventRankingSlot::SetupGuildBanner() {
    // The guild comes from the player's profile, not from the fighter's log, so it may be unknown
    // when the row is first set up.
    _guildBanner->Setup(FindPerson(FighterId()).guildId);
}

void BossEventRankingSlot::ShowRewards() {
    // Builds the slots just before opening, so rows whose rewards aren't opened create none, and
    // closing doesn't rebuild them.
    if (!_rewardsTooltip->IsOpen())
        _rewards->RebuildSlots<ItemSlot>(_rewardItems,
                                         [](ItemSlot& slot, const auto& item) { slot.Setup(item.get()); });
    _rewardsTooltip->Toggle();
}

void BossEventRankingSlot::ShowFighter() {
    _myHero->SetState(FighterId() == MyId());
    _avatar->Setup(FighterId(), {.level = true, .countryFlag = true, .online = true});
    _name->SetText(_fighter ? _fighter->Name().value_or("") : "");
    _score->SetText(_fighter ? ValueOf(_fighter->score) : std::int64_t{0});
}

void BossEventRankingSlot::ShowPlace() {
    _rewardItems = FindRewards(_no);
    _placeLabel->SetText(std::to_string(_no));
    _hasRewards->SetState(!_rewardItems.empty());
    const bool isRewarded = _no <= _lastRewardShownPlace && !_rewardItems.empty();
    // Medals don't depend on rewards. If `_lastRewardShownPlace` is 10 and all places have
    // rewards, place 2 gives 2, place 7 gives 4 and place 11 gives 0, although `_hasRewards` is
    // still on for place 11.
    _place->SetState(_no <= MEDALS ? _no : isRewarded ? REWARDED : 0);
}

}  // namespace client
