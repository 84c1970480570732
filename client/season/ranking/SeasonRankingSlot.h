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

/// A guild's row in the ranking of its division: what it has won, what its place is worth and where it leads.
class SeasonRankingSlot final : public engine::Component {
public:
    /// Hears the place whose rewards the player has opened.
    using OnRewardsShowed = std::function<void(int place)>;

    static void Describe(engine::Descriptor<SeasonRankingSlot>& d);

    /// Guild, row and callback may be null.
    void Setup(const game::model::Guild* guild, bool isMySlot,
               const game::model::LeagueRankingPosition* position, OnRewardsShowed onRewardsShowed);

    void ToggleRewardInfo();
    /// Closes the rewards of all places but this one.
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
    /// The place, or 0 where rewards aren't shown.
    engine::Ref<framework::MultiSwitch> _rewardsIconSwitch;
    engine::Ref<DivisionChangeIcon> _divisionChange;

    std::int32_t _no = 0;
    OnRewardsShowed _onRewardsShowed;
};

}  // namespace client
