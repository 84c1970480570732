#include "client/season/NewSeasonBanner.h"

#include "client/core/GameServices.h"
#include "client/core/GuildBattle.h"
#include "game/actions/Gameplay.h"
#include "game/model/BattleLog.h"
#include "game/model/Root.h"
#include "game/model/Season.h"

namespace client {

using game::model::Root;

void NewSeasonBanner::Setup() {
    const auto* const season = GameServices::Data(&Root::season);
    const auto* const battles = GameServices::Data(&Root::battleLog);
    const bool isShown = season && battles && !GameServices::IsAnyTutorialActive() && !GuildBattle::Find();
    Owner().SetActive(isShown);
    // Don't set the same end again: if that time has just passed, the timer would stop without calling
    // `RequestAndSetup`.
    const std::int64_t end = isShown ? ValueOf(season->endTimestamp) : 0;
    if (std::exchange(_end, end) != end)
        _timer->SetTimer(GameServices::GetCurrentTimestamp, end, RequestAndSetup);
}

void NewSeasonBanner::RequestAndSetup() {
    if (auto* const game = GameServices::Gameplay()) game->battleActions.GetBattlesList();
}

}  // namespace client
