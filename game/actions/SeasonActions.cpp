#include "game/actions/SeasonActions.h"

#include "game/model/Events.h"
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

void SeasonActions::ClaimSeasonPassRewards(std::int32_t rewardNo, std::int32_t premiumNo,
                                           Callback onSuccess) {
    const auto player = Data().player;
    const auto mark = [=](bool isTaken) {
        if (!player || !player->seasonPassData) return;
        player->seasonPassData->SetAsTaken(rewardNo, false, isTaken);
        player->seasonPassData->SetAsTaken(premiumNo, true, isTaken);
    };
    mark(true);
    Send(Requests::ClaimSeasonPassRewardsMessage(rewardNo, premiumNo), [=](bool success) {
        if (success) return Call(onSuccess);
        mark(false);
        if (player) model::RaiseEvent(player);
    });
}

}  // namespace game
