/*
 * Fills a row of the player ranking. The place, the rewards and the switches are set in `Setup`,
 * while `Refresh` looks up the profile by the stored id, so it can run again when profiles arrive.
 * `ShowRewards` reports the row's place through the callback, and `DisableRewardsTooltip` closes
 * the row if the given place is another one.
 */
#include "client/season/ranking/PlayerSeasonRankingSlot.h"

#include "client/core/GameServices.h"
#include "client/rewards/ItemSlot.h"
#include "game/model/Root.h"
#include "game/model/Season.h"
#include "game/model/SeasonPass.h"

namespace client {
namespace {

using game::model::Root;

// Empty if the rewards aren't loaded, the place has no entry, or the entry has no reward.
game::model::ItemConfigs FindRewards(int place) {
    const auto* const rewards = GameServices::Data(&Root::playerRankingRewards);
    const auto found = rewards ? rewards->Get(place) : nullptr;
    return found && found->reward ? found->reward->Get() : game::model::ItemConfigs();
}

}  // namespace

void PlayerSeasonRankingSlot::Describe(engine::Descriptor<PlayerSeasonRankingSlot>& d) {
    using Slot = PlayerSeasonRankingSlot;
    d.RequiredFields<&Slot::_place, &Slot::_points, &Slot::_avatar, &Slot::_userName, &Slot::_guildBanner,
                     &Slot::_placeSwitch, &Slot::_myPlayer, &Slot::_hasRewards, &Slot::_rewardsSwitch,
                     &Slot::_rewards>();
    d.Methods<&Slot::ShowRewards>();
}

void PlayerSeasonRankingSlot::Setup(int place, std::int64_t playerId, bool isMyPlayer, bool showRewards,
                                    OnRewardsShowed onRewardsShowed) {
    _onRewardsShowed = std::move(onRewardsShowed);
    _no = place;
    _playerId = playerId;
    // Needs `_playerId` from above, just as `SetupRewards` needs `_no`.
    Refresh();
    _place->SetText(place);
    _placeSwitch->SetState(place);
    _myPlayer->SetState(isMyPlayer);
    _rewardsSwitch->SetState(showRewards);
    SetupRewards();
}

void PlayerSeasonRankingSlot::ShowRewards() {
    // Toggles the rewards: state 0 becomes 1, and any other state becomes 0.
    _rewardsSwitch->SetState(_rewardsSwitch->State() == 0);
    if (_onRewardsShowed) _onRewardsShowed(_no);
}

void PlayerSeasonRankingSlot::DisableRewardsTooltip(int slotNo) {
    if (slotNo != _no) _rewardsSwitch->SetState(0);
}

void PlayerSeasonRankingSlot::Refresh() {
    // An unknown player goes through the same steps with this empty profile, so a reused row
    // doesn't keep the previous player's name and points.
    static const game::model::PlayerInfo NOBODY;
    const auto* const players = GameServices::Data(&Root::playersInfo);
    const auto known = players ? players->GetPlayer(_playerId) : nullptr;
    const game::model::PlayerInfo& info = known ? *known : NOBODY;
    if (info.id == 0)
        _avatar->Clear();
    else
        _avatar->Setup(info.id, {.level = true, .countryFlag = true});
    _userName->SetText(info.Name().value_or(""));
    _guildBanner->Setup(ValueOf(info.guildId));
    _points->SetText(info.seasonPassData ? ValueOf(info.seasonPassData->pointsRank) : 0);
}

void PlayerSeasonRankingSlot::SetupRewards() {
    const game::model::ItemConfigs items = FindRewards(_no);
    _hasRewards->SetState(!items.empty());
    _rewards->RebuildSlots<ItemSlot>(items, [](ItemSlot& slot, const auto& item) { slot.Setup(item.get()); });
}

}  // namespace client
