/*
 * Holds what the battle screens share: the chosen battle and line, and the events that pass
 * scores, heroes and attacks on to whatever draws the battle. Derived screens call `ChooseLine`
 * first, because `UpdateHeroes` and `DelayedScore` use the ids stored there.
 */
#include "client/battle/line/BattleBasePanel.h"

#include <algorithm>

#include "client/core/PeopleLookup.h"
#include "game/model/Events.h"

namespace client {

using game::model::RaiseEvent;

void BattleBasePanel::Describe(engine::Descriptor<BattleBasePanel>& d) {
    d.Base<GamePanel>();
    using P = BattleBasePanel;
    d.RequiredFields<&P::_scoreAnimator, &P::_playButton, &P::_playButtonSwitch, &P::_dicesSwitch,
                     &P::_attackPoints>();
    d.Fields<&P::_scoringUsers, &P::_cameras>();
}

void BattleBasePanel::ChangeVisibility(bool visible) {
    GamePanel::ChangeVisibility(visible);
    // Switches the screen's own cameras together with its contents. Entries in the list may be
    // empty.
    for (const auto& camera : _cameras)
        if (camera) camera->SetEnabled(visible);
}

void BattleBasePanel::UpdateScore(std::int64_t team1, std::int64_t team2, const Fighters& team1Fighters,
                                  const Fighters& team2Fighters) {
    if (_scoringUsers) _scoringUsers->AddScores(team1Fighters, team2Fighters);
    RaiseEvent<ScoreUpdatedEventData>(team1, team2);
}

std::int64_t BattleBasePanel::DelayedScore() const {
    // The result is 0 both when no update is held back and when the held update doesn't change
    // this line.
    const auto change = _dataUpdate ? _dataUpdate->TryGetLineScoreChange(_lineIndex) : std::nullopt;
    return change ? change->team1 : 0;
}

void BattleBasePanel::ChooseLine(std::int64_t battleId, std::int32_t lineIndex) {
    _battleId = battleId;
    _lineIndex = lineIndex;
    // The play button gets an empty optional, not the id 0, when there is no battle.
    _playButton->Setup(battleId != 0 ? std::optional(battleId) : std::nullopt, lineIndex);
}

void BattleBasePanel::UpdateHeroes(bool isMyBattle, Fighters team1, Fighters team2, bool initialSetup,
                                   std::int32_t teamWon) const {
    // The teams are passed by value, so adding the player changes only the list sent with the
    // event.
    if (isMyBattle) AddOurFighter(team1);
    RaiseEvent<BattleHeroesEventData>(_battleId, std::move(team1), std::move(team2), initialSetup, teamWon);
}

void BattleBasePanel::ScheduleHeroAttack(std::int64_t attackerId, std::int64_t opponentId) {
    RaiseEvent<ScheduleHeroAttackEventData>(attackerId, opponentId);
}

void BattleBasePanel::AddOurFighter(Fighters& team) {
    const std::int64_t me = MyId();
    // An id of 0 is not added, and a player who is already in the team isn't added twice.
    if (me != 0 && std::ranges::find(team, me, &Fighters::value_type::id) == team.end())
        team.push_back({.id = me, .name = FindPerson(me).name});
}

}  // namespace client
