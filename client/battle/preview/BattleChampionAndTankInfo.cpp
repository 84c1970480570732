/*
 * Compares the player's scores in a battle with those of its champion and tank. `Setup` stores the
 * battle, and `Refresh` redraws everything from it, either as goals to reach or as the final
 * result. `Refresh` runs again when the battle ends and when a missing profile arrives, so it must
 * be able to run repeatedly.
 */
#include "client/battle/preview/BattleChampionAndTankInfo.h"

#include <algorithm>

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "framework/core/Bind.h"
#include "game/model/Battle.h"

namespace client {

void BattleChampionAndTankInfo::Best::Describe(engine::Descriptor<Best>& d) {
    d.RequiredFields<&Best::scoreSwitch, &Best::score, &Best::myScore, &Best::progressBar, &Best::heroAvatar,
                     &Best::userAvatar, &Best::guildBanner, &Best::name>();
}

void BattleChampionAndTankInfo::Best::ShowGoal(const BestPlayer& best, std::int64_t myId,
                                               std::int64_t own) const {
    scoreSwitch->SetState(0);
    // An unknown player has the id 0 and must not be taken for the leader. If somebody else leads
    // with 40, the goal is 41; if the player leads, it stays 40.
    const bool isMe = myId != 0 && best.playerId == myId;
    ShowScores(best.score + !isMe, own);
}

void BattleChampionAndTankInfo::Best::ShowWinner(const BestPlayer& best,
                                                 const game::model::Battle& battle) const {
    const std::int64_t guildId = FindPerson(best.playerId).guildId;
    const auto fighter = battle.Actions().GetFighterAtRandomLine(best.playerId);
    heroAvatar->Setup(best.playerId, "");
    userAvatar->Setup(best.playerId, {.levelUpdates = false, .countryFlag = true});
    guildBanner->Setup(guildId);
    // Until the winner's profile has loaded, the guild is 0. The refresh after
    // `RequestMissingProfile` sets the banner and this switch again.
    scoreSwitch->SetState(guildId == MyGuildId() ? 1 : 2);
    name->SetText(fighter ? fighter->Name().value_or("") : "");
}

void BattleChampionAndTankInfo::Best::ShowScores(std::int64_t goal, std::int64_t own) const {
    score->SetText(goal);
    myScore->SetText(own);
    // The minimum of 1 prevents a division by zero when nobody has scored. With 30 of 40 points,
    // the bar is at 0.75.
    progressBar->SetValue(static_cast<float>(own) / static_cast<float>(std::max<std::int64_t>(goal, 1)));
}

void BattleChampionAndTankInfo::Describe(engine::Descriptor<BattleChampionAndTankInfo>& d) {
    using Info = BattleChampionAndTankInfo;
    d.RequiredFields<&Info::_endedSwitch, &Info::_resultSwitch, &Info::_tankSwitch, &Info::_champion,
                     &Info::_tank>();
}

void BattleChampionAndTankInfo::Setup(std::shared_ptr<const game::model::Battle> battle) {
    _battle = std::move(battle);
    Refresh();
}

bool BattleChampionAndTankInfo::HasEnded() const {
    return _battle && _battle->Actions().GetEndTimestamp() <= GameServices::GetCurrentTimestamp();
}

void BattleChampionAndTankInfo::Refresh() {
    const auto* const rules = _battle ? _battle->GetActions<game::model::BattleActions>() : nullptr;
    const std::int64_t myId = MyId();
    const BestPlayer champion = rules ? rules->GetBestChampionScore() : BestPlayer();
    const BestPlayer tank = rules ? rules->GetBestTankScore() : BestPlayer();
    const auto mine = rules ? rules->GetMyScore(myId) : game::model::BattleActions::PlayerScore();
    const bool hasEnded = HasEnded();
    _endedSwitch->SetState(hasEnded);
    // After the end, the tank's part is hidden if there is no tank. Before, it shows the goal even
    // then.
    _tankSwitch->SetState(!hasEnded || tank.playerId > 0);
    // `HasEnded` is true only if there is a battle, so `_battle` can be dereferenced here and in
    // `ShowResult`.
    if (hasEnded) {
        ShowResult();
        _champion.ShowWinner(champion, *_battle);
        _champion.ShowScores(champion.score, mine.champion);
        _tank.ShowWinner(tank, *_battle);
        _tank.ShowScores(tank.score, mine.shields);
        RequestMissingProfile(champion.playerId);
        RequestMissingProfile(tank.playerId);
    } else {
        _resultSwitch->SetState(0);
        _champion.ShowGoal(champion, myId, mine.champion);
        _tank.ShowGoal(tank, myId, mine.shields);
    }
    WaitForEnd();
}

void BattleChampionAndTankInfo::RequestMissingProfile(std::int64_t playerId) {
    // Ask only once: some players have no guild, and others no longer exist on the server.
    if (FindPerson(playerId).guildId != 0 || !_requestedProfiles.insert(playerId).second) return;
    const auto isNeeded = [] { return true; };
    // Refresh both, because the same player may be champion and tank.
    const auto show = [this](bool success) {
        if (success) Refresh();
    };
    RequestProfileInBackground(playerId, framework::Bind(this, isNeeded), framework::Bind(this, show));
}

void BattleChampionAndTankInfo::ShowResult() const {
    const auto* const rules = _battle->GetActions<game::model::BattleActions>();
    const auto result = rules ? rules->GetResult(MyGuildId()) : game::model::TeamScores();
    // A draw gets 2, like a defeat.
    _resultSwitch->SetState(result.team1 > result.team2 ? 1 : 2);
}

void BattleChampionAndTankInfo::WaitForEnd() {
    // Each refresh gets here, so the previous wait is stopped first, or several would pile up. At
    // the end time `HasEnded` is already true, so the last refresh starts no new wait.
    StopRoutine(_endCoroutine);
    if (!_battle || HasEnded()) return;
    _endCoroutine = GameServices::CallAt(_battle->Actions().GetEndTimestamp(),
                                         framework::Bind<&BattleChampionAndTankInfo::Refresh>(this));
}

}  // namespace client
