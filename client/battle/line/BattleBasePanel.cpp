#include "client/battle/line/BattleBasePanel.h"

#include "client/core/GameServices.h"
#include "game/model/Events.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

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
    for (const auto& camera : _cameras)
        if (camera) camera->SetEnabled(visible);
}

void BattleBasePanel::UpdateScore(std::int64_t team1, std::int64_t team2, const Fighters& team1Fighters,
                                  const Fighters& team2Fighters) {
    if (_scoringUsers) {
        for (const auto& fighter : team1Fighters)
            if (fighter.ScoreDiff() > 0) _scoringUsers->AddScoreTeam1(fighter.id, fighter.ScoreDiff());
        for (const auto& fighter : team2Fighters)
            if (fighter.ScoreDiff() > 0) _scoringUsers->AddScoreTeam2(fighter.id, fighter.ScoreDiff());
    }
    RaiseEvent<ScoreUpdatedEventData>(team1, team2);
}

std::int64_t BattleBasePanel::DelayedScore() const {
    const auto change = _dataUpdate ? _dataUpdate->TryGetLineScoreChange(_lineIndex) : std::nullopt;
    return change ? change->team1 : 0;
}

void BattleBasePanel::ChooseLine(std::int64_t battleId, std::int32_t lineIndex) {
    _battleId = battleId;
    _lineIndex = lineIndex;
    _playButton->Setup(battleId != 0 ? std::optional(battleId) : std::nullopt, lineIndex);
}

void BattleBasePanel::UpdateHeroes(bool isMyBattle, Fighters team1, Fighters team2, bool initialSetup,
                                   std::int32_t teamWon) const {
    if (isMyBattle) AddOurFighter(team1);
    RaiseEvent<BattleHeroesEventData>(_battleId, std::move(team1), std::move(team2), initialSetup, teamWon);
}

void BattleBasePanel::ScheduleHeroAttack(std::int64_t attackerId, std::int64_t opponentId) {
    RaiseEvent<ScheduleHeroAttackEventData>(attackerId, opponentId);
}

void BattleBasePanel::AddOurFighter(Fighters& team) {
    const auto* const player = GameServices::Data(&game::model::Root::player);
    if (!player) return;
    const auto ours = std::ranges::find(team, ValueOf(player->id), &Fighters::value_type::id);
    if (ours == team.end())
        team.push_back({.id = ValueOf(player->id), .name = ValueOf(player->name).value_or("")});
}

}  // namespace client
