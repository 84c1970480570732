/*
 * Runs the screen of a training battle. Rolls, scripted attacks and the skirmish change the shared
 * training data, and the panel redraws score and fighters from it. The points of a roll wait in
 * rolledScore until ScoreUpdateExecute arrives or the panel is disabled. Setup has to come first,
 * as it finds the training; with an unknown id the panel stays empty and most actions do nothing.
 * UpdateBattleState runs on opening, at the start of a skirmish and when its timer ends, and
 * brings buttons, clock and score in line with that state.
 */
#include "client/training/TrainingPanel.h"

#include <algorithm>

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "client/core/TranslateOr.h"
#include "engine/motion/tween/Tweens.h"
#include "framework/ui/TimeFormatter.h"
#include "game/model/ControlNodes.h"
#include "game/model/Events.h"
#include "game/model/Guilds.h"
#include "game/model/Root.h"

namespace client {

using framework::Bind;
using game::model::Root;

namespace {

// The help appears after this long without a tap on the roll button or a blocked tap, as each of
// these restarts the wait.
constexpr float HINT_SECONDS = 10;
// How long the message about a blocked tap stays on screen.
constexpr float WARNING_SECONDS = 2;
/// This long before the end of a skirmish, the player's next roll becomes a critical attack: it is sent as
/// step `CRIT_STEP`.
constexpr std::int64_t CRIT_SECONDS = 10;
constexpr std::int32_t CRIT_STEP = 5;

struct Swelling {
    float scale;
    /// How long it takes to grow, and again to shrink.
    float seconds;
};
constexpr Swelling OF_BUTTON = {1.1f, 0.25f};
constexpr Swelling OF_DICE = {1.2f, 0.35f};

// Calls `onFinish` after the last shrink, or at once if there is nothing to animate, so callers
// can rely on it in both cases.
void Bump(engine::Node& node, const Swelling& swelling, int times, std::function<void()> onFinish) {
    if (times <= 0) {
        if (onFinish) onFinish();
        return;
    }
    // Keeps the size left by an unfinished earlier bump from becoming the size that this one
    // returns to.
    node.SetLocalScale(1);
    engine::Tween bump = engine::tween::Scale(node, swelling.scale, swelling.seconds);
    // Growing and shrinking are separate passes, so 3 bumps of the button are 6 passes of 0.25
    // seconds, 1.5 seconds in all.
    bump.SetYoyo(2 * times).SetRealTime().OnComplete(nullptr, std::move(onFinish));
}

}  // namespace

void TrainingPanel::Describe(engine::Descriptor<TrainingPanel>& d) {
    using P = TrainingPanel;
    d.Base<BattleBasePanel>();
    d.RequiredFields<&P::_scoreTeam1, &P::_scoreTeam2, &P::_scoreProgress, &P::_guildBanner1,
                     &P::_guildBanner2, &P::_timer, &P::_timerLabel, &P::_finishedLabelSwitch, &P::_location,
                     &P::_linePointsText, &P::_linePointsSwitch, &P::_goalSwitch, &P::_goalClaimedSwitch,
                     &P::_isCollectableSwitch, &P::_goalReward, &P::_goalLabel, &P::_goalTransform,
                     &P::_playButtonTransform, &P::_dices, &P::_dicesTransform, &P::_darkSwitch,
                     &P::_guildMasterMessage, &P::_messagePositionSwitch, &P::_warningMessageSwitch,
                     &P::_warningLabel, &P::_tutorialHandHintSwitch, &P::_giftAnimationSwitch, &P::_ourHero,
                     &P::_gmHero, &P::_trainingBehaviour, &P::_trainingSkirmish>();
    d.Methods<&P::OnClickRoll, &P::OnGiftAnimationFinished>();
}

void TrainingPanel::BumpPlayButton(int times, std::function<void()> onFinish) {
    Bump(*_playButtonTransform, OF_BUTTON, times, std::move(onFinish));
}

void TrainingPanel::BumpDices(int times, std::function<void()> onFinish) {
    Bump(*_dicesTransform, OF_DICE, times, std::move(onFinish));
}

void TrainingPanel::ChangeDarkVisible(bool isVisible) {
    _darkSwitch->SetState(isVisible);
}

void TrainingPanel::DarkenAll() {
    // ChangeDarkVisible sets states 0 and 1 of the same switch, so calling it afterwards replaces
    // this cover too.
    _darkSwitch->SetState(2);
}

void TrainingPanel::ChangeGoalActive(bool isActive) {
    _goalSwitch->SetState(isActive && _data && _data->goal);
}

void TrainingPanel::PlayGiftAnimation(std::function<void()> onFinish) {
    // Only the latest callback is kept: a second call before the animation has finished replaces
    // the first one's.
    _giftAnimationFinished = std::move(onFinish);
    _giftAnimationSwitch->SetState(true);
}

void TrainingPanel::OnGiftAnimationFinished() {
    _giftAnimationSwitch->SetState(false);
    // The member is emptied before the call, so the callback can start another gift animation
    // without losing the new callback, and none runs twice.
    if (const auto onFinish = std::exchange(_giftAnimationFinished, nullptr)) onFinish();
}

void TrainingPanel::StartSkirmish() {
    if (!_data || !_data->skirmish) return;
    // Has to come before UpdateBattleState, which chooses between the waiting text and the
    // countdown by whether the skirmish has started.
    _data->skirmish->Start();
    UpdateBattleState();
    _trainingSkirmish->Setup(_data, Bind<&TrainingPanel::UpdateBattle>(this));
    ScheduleHint();
}

void TrainingPanel::Attack(std::int64_t fighterId, std::int64_t score) {
    if (!_data) return;
    // The points count even while the panel is closed; UpdateBattle then merely skips the redraw.
    _data->ChangeScore(fighterId, score);
    UpdateBattle();
}

bool TrainingPanel::ShowsWholeScore() const {
    // The screen can lag behind in two ways: points still waiting in rolledScore, and points
    // already added whose animation hasn't reached UpdateScore yet.
    return _data && _data->rolledScore == 0 && _data->displayedScore == _data->CurrentScore();
}

void TrainingPanel::AttackForRestOfGoal() {
    if (!_data || !_data->goal || _data->team1.empty()) return;
    // With a goal of 1000 and a score of 850, the last fighter scores 150. Points still waiting in
    // rolledScore would come on top of that later.
    const std::int64_t rest = _data->goal->points - _data->CurrentScore();
    if (rest > 0) Attack(_data->team1.back().id, rest);
}

void TrainingPanel::OnClickRoll() {
    if (!_data || !_data->skirmish || !_data->skirmish->IsStarted()) return;
    // HideHints also cancels the pending hint, so it has to come before ScheduleHint.
    HideHints();
    ScheduleHint();
}

void TrainingPanel::UpdateScore(std::int64_t team1, std::int64_t team2, const Fighters& team1Fighters,
                                const Fighters& team2Fighters) {
    BattleBasePanel::UpdateScore(team1, team2, team1Fighters, team2Fighters);
    _scoreTeam1->SetText(team1);
    _scoreTeam2->SetText(team2);
    const auto* const goal = _data && _data->goal ? &*_data->goal : nullptr;
    // If there is a goal, the bar compares the score with the points that are still missing, not with the
    // enemy's.
    const game::model::TeamScores scores{team1, goal ? goal->points - team1 : team2};
    // With a goal of 1000 and 250 points, the bar weighs 250 against 750.
    _scoreProgress->SetValue(scores.OwnShare());
    // Has to be set before the next line, which compares it with the goal; reaching the goal
    // exactly is enough.
    if (_data) _data->displayedScore = _data->CurrentScore();
    _goalClaimedSwitch->SetState(goal && _data->displayedScore >= goal->points);
}

void TrainingPanel::OnEvent(const ShowRollResultEventData&) {
    if (_data) _data->stepNo = _data->playButtonStepNo;
}

void TrainingPanel::OnEvent(const ScoreUpdateExecute& event) {
    if (!AddRolledScore()) return;
    ShowHeroes(false);
    // The teams are copied as they are now, but the totals are read when the animation ends, so
    // they include points scored in the meantime. A true result above guarantees that `_data` is
    // set.
    const auto show = [this, team1 = _data->team1, team2 = _data->team2] {
        UpdateScore(_data->CurrentScore(), _data->EnemyScore(), team1, team2);
    };
    // Without a starting point there is nothing to animate, so the score changes at once.
    if (event.animationStart == ScoreUpdateExecute::NOWHERE) return show();
    ScoreAnimator().Animate(event.animationStart, InThisOpening(show));
}

void TrainingPanel::OnEvent(const game::model::TutorialBlockedInputClicked&) {
    if (!_data || !_data->skirmish || HasEnded()) return;
    ShowWarning("TUTORIAL_10_2");
    _tutorialHandHintSwitch->SetState(false);
    // Otherwise the timer of an earlier tap would hide this message too soon. After taps at 0 and
    // 1.5 seconds, it now disappears at 3.5 seconds.
    StopRoutine(_warningMessageCoroutine);
    const auto hide = [this] { _warningMessageSwitch->SetState(false); };
    if (auto* const runner = GameServices::CoroutineRunner())
        _warningMessageCoroutine = runner->ScheduleWithSeconds(Bind(this, hide), WARNING_SECONDS);
    ScheduleHint();
}

void TrainingPanel::Setup(const TrainingPanelConfig& config) {
    _data = Trainings::Find(config.trainingId);
    if (_data) {
        _data->stepNo = _data->playButtonStepNo;
        // Forget who scored last, as that was before the panel was opened.
        _data->ChangeScore(0, 0);
    }
    // The location and the line points below read `_lineIndex`, so the line has to be chosen
    // before them.
    ChooseLine(_data ? _data->id : 0, _data ? _data->lineIndex : 0);
    _location->Setup(_lineIndex);
    ShowLinePoints();
    ShowGoal();
    HideHints();
    ScheduleHint();
    ShowGuilds();
    _attackPoints->Setup(true, true);
    _trainingBehaviour->Setup(_data);
    _trainingSkirmish->Setup(_data, Bind<&TrainingPanel::UpdateBattle>(this));

    // For an unknown id, an empty training goes through the same calls, which clears the score and
    // teams of an earlier one.
    const TrainingData nothing;
    const TrainingData& data = _data ? *_data : nothing;
    // UpdateBattleState below redraws the score only for a training with a skirmish, and only
    // while the panel is active, so the first display is made here.
    UpdateScore(data.CurrentScore(), data.EnemyScore(), data.team1, data.team2);
    ShowHeroes(true);
    UpdateBattleState();
}

void TrainingPanel::OnEnable() {
    Listen(this);
}

void TrainingPanel::OnDisable() {
    BattleBasePanel::OnDisable();
    StopListening(this);
    ChangeDarkVisible(false);
    // The panel has stopped listening, so no score event can add the last roll any more. Without
    // this its points would stay out of the score while the panel is closed.
    AddRolledScore();
}

bool TrainingPanel::AddRolledScore() {
    // Taking the points out as they are read keeps a roll from being counted twice, by the event
    // and again by OnDisable.
    const std::int64_t score = _data ? std::exchange(_data->rolledScore, 0) : 0;
    if (score > 0) _data->ChangeScore(MyId(), score);
    return score > 0;
}

void TrainingPanel::ShowLinePoints() {
    const auto* const setup = GameServices::Data(&Root::setup);
    const std::int32_t points = setup ? setup->GetLinePoints(_lineIndex) : 0;
    // Only lines worth 2 points or more show their worth. Missing setup data counts as 0 and hides
    // it.
    _linePointsSwitch->SetState(points > 1);
    if (points > 1) _linePointsText->SetText(points);
}

void TrainingPanel::ShowGoal() {
    const bool hasGoal = _data && _data->goal;
    // The goal starts hidden even if there is one. Its reward and label are filled in here, ready
    // for ChangeGoalActive to show it.
    _goalSwitch->SetState(false);
    _isCollectableSwitch->SetState(hasGoal);
    _goalReward->Setup(hasGoal ? _data->goal->reward.get() : nullptr);
    if (hasGoal) _goalLabel->SetText(_data->goal->points);
}

void TrainingPanel::ShowGuilds() {
    _guildBanner1->Setup(MyGuildId());
    _guildBanner2->Setup(_data && _data->skirmish ? _data->skirmish->guild2Id : 0);
    const auto master = Trainings::GetGuildMaster();
    const bool isFighting =
        _data && master &&
        std::ranges::find(_data->team1, master->id, &Fighters::value_type::id) != _data->team1.end();
    _messagePositionSwitch->SetState(isFighting);
    _guildMasterMessage->SetActive(!isFighting);
}

bool TrainingPanel::HasEnded() const {
    // False without a skirmish, so a training that has only a goal keeps its play button and dice.
    return _data && _data->skirmish && _data->skirmish->HasEnded();
}

void TrainingPanel::UpdateBattleState() {
    const bool hasEnded = HasEnded();
    _playButtonSwitch->SetState(!hasEnded);
    _dicesSwitch->SetState(!hasEnded);
    _finishedLabelSwitch->SetState(hasEnded);
    ShowClock();
    if (hasEnded) HideHints();
    if (!_data || !_data->skirmish) return;
    // As in Setup, clears who scored last before the redraw.
    _data->ChangeScore(0, 0);
    UpdateBattle();
}

void TrainingPanel::ShowClock() {
    // The clock is set up anew on each change of state, so an earlier appointment for the critical
    // attack must not remain.
    StopRoutine(_critCoroutine);
    const auto* const skirmish = _data ? _data->skirmish.get() : nullptr;
    const bool isAhead = skirmish && !skirmish->IsStarted();
    _timerLabel->SetText(isAhead ? framework::TimeFormatter::FormatToHumanReadable(
                                       skirmish->duration, 2, GameServices::Localization())
                                 : "");
    // Before the start only the duration is shown, as text. After the end, or without a skirmish,
    // there is neither text nor timer.
    if (!skirmish || isAhead || HasEnded()) return _timer->StopAndHideTimer();
    const std::int64_t end = skirmish->EndTimestamp();
    _timer->SetTimer(GameServices::GetCurrentTimestamp, end, Bind<&TrainingPanel::UpdateBattleState>(this));
    // In a skirmish of 60 seconds, this happens 50 seconds after the start.
    _critCoroutine = GameServices::CallAt(end - CRIT_SECONDS, Bind<&TrainingPanel::SetupCritStepNo>(this));
}

void TrainingPanel::UpdateBattle() {
    // Do nothing while the panel is closed: the skirmish continues then, but another battle may be on screen.
    if (!_data || !IsActiveAndEnabled()) return;
    UpdateScore(_data->CurrentScore(), _data->EnemyScore(), _data->team1, _data->team2);
    ShowHeroes(HasEnded());
}

void TrainingPanel::ShowHeroes(bool initialSetup) const {
    // Puts line owners first and otherwise keeps the order: A, B (owner), C (owner) becomes B, C,
    // A. This works on a copy, as reordering the training itself could change who is last in
    // team1, the fighter that AttackForRestOfGoal uses.
    const auto inPlaces = [](TrainingData::Team team) {
        std::ranges::stable_partition(team, &TrainingData::Team::value_type::lineOwner);
        return team;
    };
    if (_data) UpdateHeroes(true, inPlaces(_data->team1), inPlaces(_data->team2), initialSetup, HasEnded());
}

void TrainingPanel::SetupCritStepNo() {
    auto* const button = dynamic_cast<TrainingPlayButton*>(_playButton.Get());
    if (button && _data && _data->skirmish) button->ForceCritAttack(CRIT_STEP);
}

void TrainingPanel::ScheduleHint() {
    // Leaves at most one hint pending, counted from the latest call.
    StopRoutine(_showHandCoroutine);
    if (auto* const runner = GameServices::CoroutineRunner())
        _showHandCoroutine = runner->ScheduleWithSeconds(Bind<&TrainingPanel::ShowHint>(this), HINT_SECONDS);
}

void TrainingPanel::ShowHint() {
    // Checked when the time is up rather than when scheduling, because the skirmish may have ended
    // since. If it hasn't started, StartSkirmish schedules the hint again.
    if (!_data || !_data->skirmish || !_data->skirmish->IsStarted() || HasEnded()) return;
    ShowWarning("TUTORIAL_10_HELP");
    _tutorialHandHintSwitch->SetState(true);
}

void TrainingPanel::ShowWarning(std::string_view tag) {
    _warningLabel->SetText(TranslateOr(tag, ""));
    _warningMessageSwitch->SetState(true);
}

void TrainingPanel::HideHints() {
    _warningMessageSwitch->SetState(false);
    _tutorialHandHintSwitch->SetState(false);
    // Hiding alone isn't enough: a pending hint would still appear later.
    StopRoutine(_warningMessageCoroutine);
    StopRoutine(_showHandCoroutine);
}

}  // namespace client
