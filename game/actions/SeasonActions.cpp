/*
 * Sends requests and names, next to the callback, the node of the state tree that the answer
 * concerns. Claiming rewards also keeps state of its own: pending claims are marked in the
 * player's season pass data until the answer arrives or the connection is lost.
 */
#include "game/actions/SeasonActions.h"

#include <algorithm>

#include "game/actions/Game.h"
#include "game/model/Events.h"
#include "game/model/League.h"
#include "game/model/Player.h"
#include "game/model/Season.h"
#include "game/model/SeasonPass.h"
#include "game/network/Requests.h"

namespace game {

void SeasonActions::GetLeague(ResultCallback onFinish) {
    GetLeagueRanking();
    Send(Requests::BattleGetLeagueMessage(),
         _gameplay.With(&model::Root::leaguePreview, std::move(onFinish)));
}

void SeasonActions::GetLeagueRanking() {
    Send(Requests::BattleGetLeagueRankingMessage());
}

void SeasonActions::GetLeagueStats() {
    const auto& player = Data().player;
    // Only a known guild id of 0 or less stops the request. While the player or the id is missing,
    // the server is asked anyway.
    if (player && player->guildId && player->guildId->Value() <= 0) return;
    _gameplay.backgroundRequests.Add([this](const ResultCallback& onAnswer) {
        SendOrPostpone(Requests::BattleGetLeagueStatsMessage(), onAnswer);
    });
}

void SeasonActions::GetPlayersSeasonRanking(ResultCallback onFinish) {
    Send(Requests::PlayerGetIndividualSeasonRankingMessage(),
         _gameplay.With(&model::Root::playersSeasonRanking, std::move(onFinish)));
}

void SeasonActions::ClaimSeasonPassRewards(std::int32_t rewardNo, std::int32_t premiumNo,
                                           ResultCallback onFinish) {
    const auto player = Data().player;
    const auto pass = player && player->seasonPassData ? player->seasonPassData
                                                       : std::make_shared<model::PlayerSeasonPassData>();
    std::vector<std::pair<std::int32_t, bool>> claims{{rewardNo, false}, {premiumNo, true}};
    // For example, `rewardNo` 3 and `premiumNo` 0 leave just {3, false}, so that no mark is set
    // for a tier 0.
    std::erase_if(claims, [](const auto& claim) { return claim.first < 1; });
    // The flag is part of the key, so the normal and the premium reward of tier 3 can be pending
    // independently. One pending claim stops the whole call, and `onFinish` isn't called then.
    if (std::ranges::any_of(claims, [&](const auto& claim) { return pass->claims.contains(claim); })) return;
    pass->claims.insert(claims.begin(), claims.end());

    const auto takeBack = [=] {
        for (const auto& claim : claims) pass->claims.erase(claim);
    };
    const auto season = [&data = Data()] { return data.season ? ValueOf(data.season->no) : 0; };
    // `before` is read when the lambda is created, which is before the request is sent. If season
    // 7 has become season 8 by the time of the answer, nothing is marked as taken.
    const auto finish = [=, this, before = season()](bool success) {
        // The marks have to go before `onFinish` runs, or a new claim made from there would be
        // turned away as pending.
        takeBack();
        // If a new season has begun in the meantime, the reward belongs to the previous one.
        if (success && season() == before) {
            for (const auto& [no, premium] : claims) pass->SetAsTaken(no, premium);
        } else if (player) {
            model::RaiseEvent(player);
        }
        // The reward may already have been claimed on another device.
        if (!success) _game.NetworkClient().UpdatePlayerData();
        Call(onFinish, success);
    };
    // `takeBack` is also passed on its own for a lost connection. Without it, the marks would stay
    // and block these tiers.
    Send(Requests::ClaimSeasonPassRewardsMessage(rewardNo, premiumNo),
         _gameplay.With(&model::Root::player, _gameplay.Await(finish, takeBack)));
}

}  // namespace game
