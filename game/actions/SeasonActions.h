#pragma once

#include "game/actions/Actions.h"

namespace game {

/// Leagues, rankings and the season pass.
class SeasonActions final : public Actions {
public:
    using Actions::Actions;

    /// With its ranking.
    void GetLeague(ResultCallback onFinish = {});
    void GetLeagueRanking();
    void GetLeagueStats();
    void GetPlayersSeasonRanking(ResultCallback onFinish = {});
    /// Tiers count from 1; 0 claims nothing on that track. A claim that is on its way isn't sent again.
    /// After a lost answer nothing calls back.
    void ClaimSeasonPassRewards(std::int32_t rewardNo, std::int32_t premiumNo, ResultCallback onFinish = {});
};

}  // namespace game
