#pragma once

#include "client/banners/GuildBanner.h"
#include "client/core/Refreshed.h"
#include "client/rewards/ItemSlot.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/ProgressBar.h"
#include "framework/ui/TextSetter.h"
#include "game/model/Events.h"
#include "game/model/League.h"
#include "game/model/Player.h"
#include "game/model/Season.h"
#include "game/model/SeasonPass.h"

namespace client {

/// The season on the home screen: the places of the guild and the player in the rankings, and the progress
/// towards the next reward.
class SeasonBanner final
    : public Refreshed<game::model::Player, game::model::LeagueStats, game::model::SeasonRankingPosition,
                       game::model::Season, game::model::StaticSeasonPass,
                       game::model::SeasonPassPanelSeenEventData, game::model::SeasonPointsChangedEventData> {
public:
    static void Describe(engine::Descriptor<SeasonBanner>& d);

    void RequestPlaces();
    void Refresh() override;

private:
    void OnEnable() override;

    void RefreshRankingPlace();
    void RefreshSeasonPointsProgress();

    engine::Ref<GuildBanner> _guildBanner;
    engine::Ref<framework::TextSetter> _guildPlace;
    /// 1 if the guild has a place in the ranking.
    engine::Ref<framework::MultiSwitch> _isGuildRankedSwitch;
    engine::Ref<framework::TextSetter> _playerPlace;
    engine::Ref<framework::MultiSwitch> _isOnPlayerRankingSwitch;
    engine::Ref<framework::ProgressBarBase> _progressBar;
    engine::Ref<framework::TextSetter> _progress;
    /// 0 on the way to a tier, 1 if there is no further tier, 2 if the tier's rewards can be claimed.
    engine::Ref<framework::MultiSwitch> _progressTextSwitch;
    std::vector<engine::Ref<ItemSlot>> _rewards;
    /// 1 if the rewards on the banner can be claimed.
    engine::Ref<framework::MultiSwitch> _claimSwitch;
};

}  // namespace client
