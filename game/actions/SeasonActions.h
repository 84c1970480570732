#pragma once

#include "game/actions/Actions.h"

namespace game {

/// Leagues, rankings and the season pass.
class SeasonActions final : public Actions {
public:
    using Actions::Actions;

    /// Requests the battles and the table of the player's division.
    void GetLeague(ResultCallback onFinish = {});
    void GetLeagueRanking();
    void GetLeagueStats();
    void GetPlayersSeasonRanking(ResultCallback onFinish = {});
    /// Claims the normal reward of the tier `rewardNo` and the premium reward of the tier `premiumNo`. Tiers
    /// are counted from 1; 0 claims nothing. Does nothing if one of these claims is already pending. If the
    /// response is lost, `onFinish` isn't called.
    void ClaimSeasonPassRewards(std::int32_t rewardNo, std::int32_t premiumNo, ResultCallback onFinish = {});
};

}  // namespace game
