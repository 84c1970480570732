/*
 * Sends the rolls of a training and books their points. `Run` sends the current step and throws
 * the dice, and `OnSuccess` then advances `playButtonStepNo` and records the score. Between that
 * moment and the display of the result, this counter is ahead of `stepNo`, and `IsAhead` uses it
 * to hold back further rolls during a tutorial.
 */
#include "client/battle/TrainingPlayButton.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "framework/core/Bind.h"
#include "framework/ui/TutorialManager.h"
#include "framework/ui/TutorialStep.h"
#include "game/actions/Gameplay.h"
#include "game/model/BattleMove.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

using game::model::Player;
using game::model::RollSlotType;
using game::model::Root;

namespace {

/// Returns the points that a roll adds to the score, or 0 if it brings something else.
std::int64_t RolledScore(const game::model::BattleMove& move) {
    // The score of a critical attack comes from its own result, not from `amount`.
    switch (ValueOf(move.type)) {
        case RollSlotType::Attack:
            return ValueOf(move.amount);
        case RollSlotType::Crit:
            return move.critResult ? move.critResult->score : 0;
        default:
            return 0;
    }
}

}  // namespace

void TrainingPlayButton::Describe(engine::Descriptor<TrainingPlayButton>& d) {
    d.Base<PlayButton>();
    d.Fields<&TrainingPlayButton::_onRollSuccessEvent>();
}

void TrainingPlayButton::OnDisable() {
    PlayButton::OnDisable();
    _forcedStep.reset();
}

void TrainingPlayButton::LateUpdate() {
    // Grey until the tutorial allows a roll. During a roll, the button stays gold until the tutorial waits
    // for a tap on something else.
    const auto* const tutorial = GameServices::TutorialManager();
    const auto* const step = tutorial ? tutorial->CurrentStep() : nullptr;
    const bool isBlocked = step && (step->blockInput || IsAhead());
    // Depends on the button's own last state: once grey, it can't turn gold again while it is
    // blocked.
    Button().SetInteractable(!isBlocked || (Button().Interactable() && IsRolling() && step->tag.empty()));
}

bool TrainingPlayButton::CanPlay() {
    return CanRun() && !IsAhead() &&
           GameServices::Data(&Root::player, &Player::energy) >= Multiplier().GetMultiplier();
}

bool TrainingPlayButton::Run() {
    auto* const game = GameServices::Gameplay();
    if (!CanPlay() || !BattleId() || !game) return false;
    const Trainings::Training training = Data();
    const std::int32_t step = training ? training->stepNo : 0;
    const auto send = [&](game::ResultCallback onFinish) {
        // Training ids are negative here but sent as positive numbers, so -2 becomes 2. A forced
        // step replaces the real one only in this request.
        return game->battleActions.TrainingRollDices(Multiplier().GetMultiplier(), std::abs(*BattleId()),
                                                     _forcedStep.value_or(step), std::move(onFinish));
    };
    // Holds the training itself, so the response still reaches the right one if
    // `Trainings::Create` has replaced the list meanwhile.
    const auto onResponse = [this, training](bool success) {
        if (success) OnSuccess(training);
    };
    if (!SendRoll(send, onResponse)) return false;
    // Only after a successful send, so a failed attempt keeps the forced step for the next one.
    _forcedStep.reset();
    _rolledStep = step;
    ThrowDice();
    return true;
}

bool TrainingPlayButton::BringsLevelUp() const {
    const Trainings::Training training = Data();
    // With `levelUpStepNo` 10, this is the roll sent at step 9. An empty value never matches.
    return training && training->levelUpStepNo == _rolledStep + 1;
}

bool TrainingPlayButton::IsAhead() const {
    const Trainings::Training training = Data();
    // Uses the counter that grows with the response, so the button is blocked before the dice have
    // shown the result.
    return training && training->waitsAtStepNo == training->playButtonStepNo &&
           GameServices::IsAnyTutorialActive();
}

void TrainingPlayButton::OnSuccess(const Trainings::Training& training) {
    if (training) ++training->playButtonStepNo;
    _onRollSuccessEvent.Raise();
    const auto* const move = GameServices::Data(&Root::battleMove);
    if (!training || !move) return;
    // If this button is no longer rolling for the same training, the points are added to the
    // player's score directly. Otherwise they wait in `rolledScore` until the result is shown.
    const bool isShown = IsActiveAndEnabled() && IsRolling() && training == Data();
    if (isShown)
        training->rolledScore += RolledScore(*move);
    else
        training->ChangeScore(MyId(), RolledScore(*move));
}

}  // namespace client
