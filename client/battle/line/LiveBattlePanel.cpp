/*
 * Drives an open screen for one line of a live battle from two sources: full reads of the state
 * tree and single updates from the server. A setup reads the battle into `_battle`, and later
 * updates go through `UpdateBattleData` to the scores and heroes. While the player's dice roll,
 * the player's own update waits in `_dataUpdate`. `ScoreUpdateExecute` releases it, and its points
 * then fly to the score before they are counted. A reload that finishes while an update waits is
 * remembered in `_isRefreshDue` and carried out after those points have been shown.
 */
#include "client/battle/line/LiveBattlePanel.h"

#include <algorithm>
#include <cmath>

#include "client/core/BattleLookup.h"
#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "client/heroes/HeroLooks.h"
#include "client/hud/EventThrottler.h"
#include "engine/core/Engine.h"
#include "game/actions/Gameplay.h"
#include "game/model/BattleLog.h"
#include "game/model/BattleMove.h"
#include "game/model/ControlNodes.h"
#include "game/model/Player.h"
#include "game/model/PlayerSkin.h"
#include "game/model/Root.h"
#include "game/model/Skins.h"
#include "platform/system/ISystem.h"

namespace client {

using game::model::BattleData;
using game::model::Root;

namespace {

/// Returns the team with its current scores. Fighters who scored in `news` get a lower previous score, so
/// that they attack.
BattleBasePanel::Fighters ReadTeam(std::int64_t battleId, std::int32_t lineIndex,
                                   const game::model::BattleActionsBase::FighterList& team,
                                   const BattleBasePanel::Fighters& news) {
    BattleBasePanel::Fighters fighters;
    for (const auto& log : team) {
        auto& fighter = fighters.emplace_back(BattleData::Fighter::CreateFrom(battleId, lineIndex, *log));
        // Only the gain comes from `news`, while the current score stays as the state tree has it.
        // A gain of 50 lowers the previous score by 50. `ShowFighters` passes an empty line, so
        // nobody is found and no score is changed.
        const auto scored = std::ranges::find(news, fighter.id, &BattleData::Fighter::id);
        if (scored != news.end()) fighter.previousScore -= scored->ScoreDiff();
    }
    return fighters;
}

bool IsOwnRoll(const BattleData& data) {
    // The state tree keeps the player's last move with its update number. An update with the same
    // number is the result of that move, whatever else it is marked as.
    const auto* const move = GameServices::Data(&Root::battleMove);
    return data.isMyPlayerData && move && move->UpdateNumber() == data.updateNumber;
}

}  // namespace

void LiveBattlePanel::Describe(engine::Descriptor<LiveBattlePanel>& d) {
    using P = LiveBattlePanel;
    d.Base<BattleBasePanel>();
    d.RequiredFields<&P::_timer, &P::_nearEndSwitch, &P::_horseActiveSwitch, &P::_horseIconLoader,
                     &P::_attackBonusSwitch, &P::_attackBonusValue>();
    // This field may be missing, so each use of `_waiting` checks it for null first.
    d.Fields<&P::_waiting>();
}

void LiveBattlePanel::RequestRefreshedData() {
    // A waiting update still has to be presented on the current screen. Resetting `_hasBattleData`
    // now would make the next `BattleLog` event run a full setup in the middle of the roll.
    if (!_dataUpdate) {
        _flyingScore = 0;
        _hasBattleData = false;
    }
    FetchBattle();
}

void LiveBattlePanel::OnEvent(const ScoreUpdateExecute& event) {
    // Emptying the member first makes sure that the result is presented once: a second event finds
    // nothing and returns. The callback below therefore needs its own copy of the pointer.
    const auto data = std::exchange(_dataUpdate, nullptr);
    const auto* const line = data ? data->FindLine(_lineIndex) : nullptr;
    if (!line) return;
    // Shows the current state: others may have scored while the dice rolled.
    DrawFighters(*line, false, TeamWon());
    // The flying points are reset before the scores are shown, so that they no longer count as
    // unshown. The heroes are left out, because `DrawFighters` has just updated them. The
    // postponed refresh comes last, and the exchange keeps it from running twice.
    const auto finish = [this, data] {
        _flyingScore = 0;
        UpdateBattleData(*data, false);
        if (std::exchange(_isRefreshDue, false)) OnFetched();
    };
    // If the own side rises from 120 to 150, 30 points fly. Until `finish` runs, `UnshownScore`
    // includes them.
    _flyingScore = line->currentScoreTeam1 - line->prevScoreTeam1;
    // Nothing flies if the roll has brought no points: the server may send the player's score even then.
    if (_flyingScore == 0 || event.animationStart == ScoreUpdateExecute::NOWHERE) return finish();
    ScoreAnimator().Animate(event.animationStart, InThisOpening(finish));
}

void LiveBattlePanel::OnEvent(const game::model::BattleActionEventData& event) {
    const auto& data = event.data;
    if (!data || data->battleId != _battleId) return;
    if (!data->FindLine(_lineIndex) || !AcceptUpdate(*data)) return;
    // If the player gets other points during the roll, such as those from a gift, the update with the roll's
    // points has `forceUpdate` set, but still has to wait for the dice.
    const bool isOwn = data->isMyPlayerData && (!event.forceUpdate || IsOwnRoll(*data));
    if (isOwn && _playButton->IsRolling()) {
        // There is room for one update: a newer one that arrives during the same roll replaces it.
        _dataUpdate = data;
        return;
    }
    if (data->isMyPlayerData && event.forceUpdate) LogInfo("My player data but is forced move{0}", "");
    UpdateBattleData(*data, true);
}

void LiveBattlePanel::OnEvent(const game::model::BattleLog&) {
    // The flag is read when the callback runs, not when the event arrives, so a setup completed in
    // between is taken into account.
    const auto update = InThisOpening([this] { _hasBattleData ? OnBattleChanged() : InitialSetup(); });
    EventThrottler::OncePerFrame<game::model::BattleLog>(update, *this);
}

void LiveBattlePanel::OnEnable() {
    GameServices::Subscribe<ScoreUpdateExecute>(this);
    _hasBattleData = false;
    _isRefreshDue = false;
    _dataUpdate = nullptr;
    _flyingScore = 0;
    // The roll's event is subscribed at once, but the server's updates only a frame later, in
    // `StartFollowing`.
    if (auto* const runner = GameServices::CoroutineRunner())
        runner->ScheduleWithFrames(1, InThisOpening([this] { StartFollowing(); }));
}

void LiveBattlePanel::OnDisable() {
    BattleBasePanel::OnDisable();
    StopListening(this);
    if (_waiting) _waiting->Stop();
    KeepScreenOn(false);
}

void LiveBattlePanel::FetchBattle() {
    auto* const game = GameServices::Gameplay();
    if (!game) return InitialSetup();
    game::ResultCallback finish = InThisOpening([this] {
        // The server hasn't sent the battle, so there is nothing to show.
        if (!FindBattle(_battleId)) return Close();
        // First let the dice, or the panel of a critical attack, present the result that has already arrived.
        _isRefreshDue = _dataUpdate != nullptr;
        if (!_isRefreshDue) OnFetched();
    });
    // The waiting sign is tied to the request only while no fighters are shown. A reload during a
    // roll keeps `_hasBattleData`, so the sign doesn't appear over the heroes.
    if (_waiting && !_hasBattleData) finish = _waiting->Until(std::move(finish));
    game->battleActions.GetBattle(_battleId, IsObserver(), std::move(finish));
}

void LiveBattlePanel::InitialSetup() {
    // This has to come first, because the steps below read `_battle`. If it is null, the battle
    // doesn't count as the player's, and the play button and dice are switched off.
    _battle = FindBattle(_battleId);
    _isItMyBattle = IsItMyBattle(_battle.get());
    const bool isPlayed = _isItMyBattle && !IsLineFinished();
    _playButtonSwitch->SetState(isPlayed);
    _dicesSwitch->SetState(isPlayed && !IsWatched());
    // Without the first check, a missing battle would equal a missing current battle, and the
    // comparison of two null pointers would be true.
    _attackPoints->Setup(_battle && _battle == FindCurrentBattle(MyGuildId()), OwnsLine());
    ShowBattle();
    if (!IsWatched()) KeepScreenOn(true);
}

void LiveBattlePanel::ShowFighters(std::int32_t teamWon) {
    // The old flag decides whether this is a first setup, and the result replaces it. While a side
    // is still missing, the flag stays false, so the next drawing is a first setup again.
    _hasBattleData = DrawFighters({}, !_hasBattleData, teamWon);
}

void LiveBattlePanel::ShowAttackBonus(float otherBonus) {
    const float skirmishBonus = SkirmishBonus();
    // The exchange stores the new bonus and returns the old one. A rise from 0 to 20 clears the
    // result, but a fall from 20 to 0 doesn't.
    if (skirmishBonus > std::exchange(_skirmishBonus, skirmishBonus)) _playButton->ClearResult();
    // Rounded to one decimal, because factors such as 1.2 aren't exact.
    const float bonus = std::round((otherBonus + skirmishBonus + ShowMountBonus()) * 10) / 10;
    // The rounded value decides: a sum of 0.04 becomes 0 and hides the bonus, while 24.96 is shown
    // as 25.
    _attackBonusSwitch->SetState(bonus > 0);
    if (bonus > 0) _attackBonusValue->SetText(bonus);
}

void LiveBattlePanel::StartTimer(std::int64_t end, std::function<void()> onEnd) {
    const auto* const settings = GameServices::Data(&Root::staticGameSettings);
    const std::int32_t margin = settings ? settings->battleEndSecondsMargin : 0;
    // Within the margin, don't turn the switch off: the threshold would turn it on again at once, and the
    // animation of its text would start from the beginning.
    if (end - GameServices::GetCurrentTimestamp() > margin) _nearEndSwitch->SetState(false);
    _timer->SetTimer(GameServices::GetCurrentTimestamp, end, std::move(onEnd));
    if (margin > 0) _timer->AddThreshold(margin, framework::Bind<&LiveBattlePanel::HideTimerNearEnd>(this));
}

void LiveBattlePanel::StopTimer() {
    _timer->StopAndHideTimer();
    _nearEndSwitch->SetState(false);
}

bool LiveBattlePanel::IsItMyBattle(const game::model::Battle* battle) {
    return battle && battle->Actions().IsMyBattle(MyGuildId());
}

bool LiveBattlePanel::IsLineFinished() const {
    const auto battle = FindBattle(_battleId);
    if (!battle) return false;
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    const auto& rules = battle->Actions();
    // The second test makes the end inclusive: with an end of 1000, the line is over from 1000 on,
    // even if the rules don't say so yet.
    return rules.IsLineFinished(_lineIndex, now) || now >= rules.GetLineTimestamps(_lineIndex).end;
}

game::model::TeamScores LiveBattlePanel::LineScore() const {
    return _battle ? _battle->Actions().GetLineScore(MyGuildId(), _lineIndex) : game::model::TeamScores();
}

std::int32_t LiveBattlePanel::TeamWon() const {
    if (!IsLineFinished()) return 0;
    const game::model::TeamScores score = LineScore();
    // A defeat needs no correction, since subtracting held-back points can't turn it into anything
    // else. A victory does: at 100 to 90 with 15 points held back, 85 isn't more than 90, so the
    // result is 0 for now.
    if (score.team1 < score.team2) return 2;
    return score.team1 - DelayedScore() > score.team2 ? 1 : 0;
}

void LiveBattlePanel::StartFollowing() {
    if (auto* const game = GameServices::Gameplay())
        game->battleActions.ListenToBattle(_battleId, _lineIndex);
    GameServices::Subscribe<game::model::BattleActionEventData>(this);
    GameServices::Subscribe<game::model::BattleLog>(this);
    // Called last, so that the subscriptions are in place for whatever the derived screen does
    // here.
    OnFollowing();
}

bool LiveBattlePanel::DrawFighters(const BattleData::Line& news, bool initialSetup, std::int32_t teamWon) {
    game::model::BattleActionsBase::Teams teams;
    if (_battle) teams = _battle->Actions().GetTeams(MyGuildId(), _lineIndex);
    UpdateHeroes(_isItMyBattle, Ranked(ReadTeam(_battleId, _lineIndex, teams.team1, news.fightersTeam1)),
                 Ranked(ReadTeam(_battleId, _lineIndex, teams.team2, news.fightersTeam2)), initialSetup,
                 teamWon);
    // `_battle` may be null, but then both teams are empty and the first test ends the expression
    // before the pointer is used. Keep this order.
    return !teams.team1.empty() && (_battle->IsBossEvent() || !teams.team2.empty());
}

void LiveBattlePanel::UpdateBattleData(const BattleData& data, bool updateHeroes) {
    const auto* const line = data.FindLine(_lineIndex);
    if (!line) return;
    // Both ids must be set for a critical attack. It is scheduled before the heroes get their new
    // scores.
    if (data.critAttackerId != 0 && data.critOpponentId != 0)
        ScheduleHeroAttack(data.critAttackerId, data.critOpponentId);
    ShowScores(*line);
    if (updateHeroes) UpdateHeroes(_isItMyBattle, Ranked(line->fullTeam1), line->fullTeam2, false, TeamWon());
}

BattleBasePanel::Fighters LiveBattlePanel::Ranked(Fighters team) const {
    // Both scores drop by the same amount, so the gain stays the same: with 30 points held back,
    // 150 after 120 becomes 120 after 90. This must happen before the sorting, or the player's new
    // rank would reveal the roll. The team is a copy, so the update itself isn't changed.
    const auto me = std::ranges::find(team, MyId(), &Fighters::value_type::id);
    if (me != team.end()) {
        me->currentScore -= DelayedScore();
        me->previousScore -= DelayedScore();
    }
    BattleData::Fighter::SortByRank(team);
    return team;
}

float LiveBattlePanel::SkirmishBonus() const {
    const auto* const setup = GameServices::Data(&Root::setup);
    if (!setup || !setup->skirmishBon || !_battle) return 0;
    const bool isOn =
        _battle->Actions().IsSkirmishModeActive(_lineIndex, GameServices::GetCurrentTimestamp());
    // Converts a factor to percent: 1.2 becomes 20.
    return isOn ? ValueOf(setup->skirmishBon) * 100 - 100 : 0;
}

float LiveBattlePanel::ShowMountBonus() {
    const auto* const player = GameServices::Data(&Root::player);
    auto* const looks = GameServices::GetService<HeroLooks>();
    const auto mount = looks ? looks->GetMount(MyId(), GameServices::GetCurrentTimestamp()) : nullptr;
    // The id 0 counts as having no mount.
    if (!mount || mount->Id() == 0) {
        _horseActiveSwitch->SetState(false);
        return 0;
    }
    const auto* const skins = GameServices::Data(&Root::staticSkins);
    const auto skin = skins ? skins->Get(mount->Id()) : nullptr;
    const float bonus = skin ? ValueOf(skin->attackBonus) : 0;
    // The icon is cleared with 0 if the skin or the player is unknown. A mount without a bonus is
    // loaded, but stays hidden.
    _horseIconLoader->Setup(skin && player ? skin->GetIconAsset(player->Gender()) : 0);
    _horseActiveSwitch->SetState(bonus > 0);
    return bonus;
}

void LiveBattlePanel::KeepScreenOn(bool keepsOn) {
    LogInfo("sleep timeout: {0}", keepsOn ? "never sleep" : "system settings");
    if (auto* const system = GetEngine().Find<platform::ISystem>()) system->KeepScreenOn(keepsOn);
}

}  // namespace client
