#include "client/battle/line/BattleBasePanel.h"

#include "client/core/GameServices.h"
#include "client/heroes/HeroLooks.h"
#include "engine/core/Engine.h"
#include "game/model/Battle.h"
#include "game/model/ControlNodes.h"
#include "game/model/Events.h"
#include "game/model/Player.h"
#include "game/model/PlayerSkin.h"
#include "game/model/Root.h"
#include "game/model/Skins.h"
#include "platform/system/ISystem.h"

namespace client {

using game::model::RaiseEvent;
using game::model::Root;

void BattleBasePanel::Describe(engine::Descriptor<BattleBasePanel>& d) {
    d.Base<GamePanel>();
    using P = BattleBasePanel;
    d.RequiredFields<&P::_scoreAnimator, &P::_horseActiveSwitch, &P::_horseIconLoader, &P::_attackBonusSwitch,
                     &P::_attackBonusValue, &P::_timer, &P::_nearEndSwitch>();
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

void BattleBasePanel::UpdateHeroes(bool isMyBattle, Fighters team1, Fighters team2, bool initialSetup,
                                   std::int32_t teamWon) const {
    if (isMyBattle) AddOurFighter(team1);
    RaiseEvent<BattleHeroesEventData>(_battleId, std::move(team1), std::move(team2), initialSetup, teamWon);
}

void BattleBasePanel::ScheduleHeroAttack(std::int64_t attackerId, std::int64_t opponentId) {
    RaiseEvent<ScheduleHeroAttackEventData>(attackerId, opponentId);
}

void BattleBasePanel::StartTimer(std::int64_t end, std::function<void()> onEnd) {
    const auto* const settings = GameServices::Data(&Root::staticGameSettings);
    const std::int32_t margin = settings ? settings->battleEndSecondsMargin : 0;
    // Within the margin the threshold would bring it back at once, which must not flicker.
    if (end - GameServices::GetCurrentTimestamp() > margin) _nearEndSwitch->SetState(false);
    _timer->SetTimer(GameServices::GetCurrentTimestamp, end, std::move(onEnd));
    if (margin > 0) _timer->AddThreshold(margin, framework::Bind<&BattleBasePanel::HideTimerNearEnd>(this));
}

void BattleBasePanel::SetNeverSleeps(bool neverSleeps) {
    LogInfo("sleep timeout: {0}", neverSleeps ? "never sleep" : "system settings");
    if (auto* const system = GetEngine().Find<platform::ISystem>()) system->SetNeverSleeps(neverSleeps);
}

void BattleBasePanel::AddOurFighter(Fighters& team) {
    const auto* const player = GameServices::Data(&game::model::Root::player);
    if (!player) return;
    const auto ours = std::ranges::find(team, ValueOf(player->id), &Fighters::value_type::id);
    if (ours == team.end())
        team.push_back({.id = ValueOf(player->id), .name = ValueOf(player->name).value_or("")});
}

void BattleBasePanel::ShowAttackBonus(float otherBonus) {
    const float bonus = otherBonus + SkirmishBonus() + ShowMountBonus();
    _attackBonusSwitch->SetState(bonus > 0);
    if (bonus > 0) _attackBonusValue->SetText(bonus);
}

float BattleBasePanel::SkirmishBonus() const {
    const auto* const setup = GameServices::Data(&Root::setup);
    if (!setup || !setup->skirmishBon || !_battle) return 0;
    const bool isOn =
        _battle->Actions().IsSkirmishModeActive(_lineIndex, GameServices::GetCurrentTimestamp());
    return isOn ? ValueOf(setup->skirmishBon) * 100 - 100 : 0;
}

float BattleBasePanel::ShowMountBonus() {
    const auto* const player = GameServices::Data(&Root::player);
    auto* const looks = GameServices::GetService<HeroLooks>();
    const auto mount =
        looks ? looks->GetMount(player ? ValueOf(player->id) : 0, GameServices::GetCurrentTimestamp())
              : nullptr;
    if (!mount || mount->Id() == 0) {
        _horseActiveSwitch->SetState(false);
        return 0;
    }
    const auto* const skins = GameServices::Data(&Root::staticSkins);
    const auto skin = skins ? skins->Get(mount->Id()) : nullptr;
    const float bonus = skin ? ValueOf(skin->attackBonus) : 0;
    _horseIconLoader->Setup(skin && player ? skin->GetIconAsset(player->Gender()) : 0);
    _horseActiveSwitch->SetState(bonus > 0);
    return bonus;
}

}  // namespace client
