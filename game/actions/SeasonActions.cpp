#include "game/actions/SeasonActions.h"

#include "game/model/Player.h"
#include "game/model/SeasonPass.h"
#include "game/network/Requests.h"

namespace game {

void SeasonActions::GetLeague() {
    GetLeagueRanking();
    Send(Requests::BattleGetLeagueMessage());
}

void SeasonActions::GetLeagueRanking() {
    Send(Requests::BattleGetLeagueRankingMessage());
}

void SeasonActions::GetLeagueStats() {
    const auto& player = Data().player;
    if (player && player->guildId && player->guildId->Value() <= 0) return;
    Send(Requests::BattleGetLeagueStatsMessage());
}

void SeasonActions::GetPlayersSeasonRanking() {
    Send(Requests::PlayerGetIndividualSeasonRankingMessage());
}

void SeasonActions::ClaimSeasonPassRewards(std::int32_t rewardNo, std::int32_t premiumNo) {
    if (const auto& player = Data().player; player && player->seasonPassData) {
        player->seasonPassData->SetAsTaken(rewardNo, false);
        player->seasonPassData->SetAsTaken(premiumNo, true);
    }
    Send(Requests::ClaimSeasonPassRewardsMessage(rewardNo, premiumNo));
}

}  // namespace game
