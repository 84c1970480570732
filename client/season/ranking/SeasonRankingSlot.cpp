/*
 * Fills a guild's row in the division ranking and opens or closes its rewards. Setup stores the
 * place and the callback, then looks up the rewards by division and place. Opening the rewards
 * reports the place through the callback, and DisableRewardsTooltip closes the rewards of rows
 * with another place.
 */
#include "client/season/ranking/SeasonRankingSlot.h"

#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "client/rewards/ItemSlot.h"
#include "game/model/ControlNodes.h"
#include "game/model/Guilds.h"
#include "game/model/League.h"
#include "game/model/Rewards.h"
#include "game/model/Root.h"

namespace client {
namespace {

using game::model::Root;

// Returns an empty list if the data, the entry for this place or its reward is missing, so the
// caller needs no check.
game::model::ItemConfigs FindRewards(std::int32_t division, std::int32_t place) {
    const auto* const rewards = GameServices::Data(&Root::staticLeagueRewards);
    const auto found = rewards ? rewards->GetReward(division, place) : nullptr;
    return found && found->reward ? found->reward->Get() : game::model::ItemConfigs();
}

// Rewards are shown until settings arrive that hide them.
bool AreRewardsShown() {
    const auto* const settings = GameServices::Data(&Root::staticGameSettings);
    return !settings || settings->showSeasonRankingRewards;
}

}  // namespace

void SeasonRankingSlot::Describe(engine::Descriptor<SeasonRankingSlot>& d) {
    using Slot = SeasonRankingSlot;
    d.RequiredFields<&Slot::_place, &Slot::_battlesDoneCount, &Slot::_linesWonCount, &Slot::_battlesWonCount,
                     &Slot::_guildName, &Slot::_mySlot, &Slot::_guildBanner, &Slot::_countryFlag,
                     &Slot::_divisionChange>();
    // These may be unset, which is why the code checks them before each use.
    d.Fields<&Slot::_rewardInfo, &Slot::_rewards, &Slot::_rewardsIconSwitch>();
    d.Methods<&Slot::ToggleRewardInfo>();
}

void SeasonRankingSlot::Setup(const game::model::Guild* guild, bool isMySlot,
                              const game::model::LeagueRankingPosition* position,
                              OnRewardsShowed onRewardsShowed) {
    // Stands in for a missing position, so the counts below can be read without null checks. It is
    // static, so the reference to it stays valid.
    static const game::model::LeagueRankingPosition NO_ROW;
    const game::model::LeagueRankingPosition& row = position ? *position : NO_ROW;
    _onRewardsShowed = std::move(onRewardsShowed);
    _no = row.place;
    // A missing position passes no value instead of the default row's place.
    _place->SetText(position ? std::optional(_no) : std::nullopt);
    _guildName->SetText(NameOf(guild));
    _mySlot->SetState(isMySlot);
    _guildBanner->Setup(guild ? guild->id : 0);
    _countryFlag->Setup(guild);
    _battlesWonCount->SetText(row.battlesWon);
    _linesWonCount->SetText(row.linesWon);
    _battlesDoneCount->SetText(row.battlesDone);

    const std::int32_t division = guild ? ValueOf(guild->division) : 0;
    // Reads _no, so the place must be stored first.
    ShowRewards(division);
    _divisionChange->Setup(division, _no);
}

void SeasonRankingSlot::ToggleRewardInfo() {
    if (!_rewardInfo) return;
    // State 1 is open and becomes 0; any other state becomes 1.
    _rewardInfo->SetState(_rewardInfo->State() != 1);
    if (_rewardInfo->State() == 1 && _onRewardsShowed) _onRewardsShowed(_no);
}

void SeasonRankingSlot::DisableRewardsTooltip(int slotNo) {
    // With slotNo 3, the row in place 3 stays open and the one in place 1 closes.
    if (slotNo != _no && _rewardInfo) _rewardInfo->SetState(0);
}

void SeasonRankingSlot::ShowRewards(std::int32_t division) {
    // A row that is set up again starts closed, without a call to the callback.
    if (_rewardInfo) _rewardInfo->SetState(0);
    if (_rewardsIconSwitch) _rewardsIconSwitch->SetState(AreRewardsShown() ? _no : 0);
    if (!_rewards) return;
    _rewards->RebuildSlots<ItemSlot>(FindRewards(division, _no),
                                     [](ItemSlot& slot, const auto& item) { slot.Setup(item.get()); });
}

}  // namespace client
