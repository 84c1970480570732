#pragma once

#include "client/banners/GuildBanner.h"
#include "client/banners/GuildLabels.h"
#include "client/season/ranking/DivisionChangeIcon.h"
#include "framework/ui/Slots.h"
#include "framework/ui/TextSetter.h"

namespace game::model {
class LeagueRankingPosition;
}

namespace client {

/// A guild's row in its division's ranking: its wins, the rewards for its place, and whether it will be
/// promoted or demoted.
class SeasonRankingSlot final : public engine::Component {
public:
    /// Called with the row's place when the player opens its rewards.
    using OnRewardsShowed = std::function<void(int place)>;

    static void Describe(engine::Descriptor<SeasonRankingSlot>& d);

    /// `guild`, `position` and `onRewardsShowed` may be null.
    void Setup(const game::model::Guild* guild, bool isMySlot,
               const game::model::LeagueRankingPosition* position, OnRewardsShowed onRewardsShowed);

    void ToggleRewardInfo();
    /// Closes this row's rewards, unless its place is `slotNo`.
    void DisableRewardsTooltip(int slotNo);

private:
    void ShowRewards(std::int32_t division);

    engine::Ref<framework::TextSetter> _place;
    engine::Ref<framework::TextSetter> _battlesDoneCount;
    engine::Ref<framework::TextSetter> _linesWonCount;
    engine::Ref<framework::TextSetter> _battlesWonCount;
    engine::Ref<engine::Label> _guildName;
    engine::Ref<framework::MultiSwitch> _mySlot;
    engine::Ref<GuildBanner> _guildBanner;
    engine::Ref<GuildCountryFlag> _countryFlag;
    engine::Ref<framework::MultiSwitch> _rewardInfo;
    engine::Ref<framework::Slots> _rewards;
    /// Set to the place, or to 0 if the game's settings hide the rewards.
    engine::Ref<framework::MultiSwitch> _rewardsIconSwitch;
    engine::Ref<DivisionChangeIcon> _divisionChange;

    std::int32_t _no = 0;
    OnRewardsShowed _onRewardsShowed;
};

}  // namespace client
