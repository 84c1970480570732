#include "client/battle/TrainingPlayButton.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "framework/core/Bind.h"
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

bool TrainingPlayButton::CanPlay() {
    const Trainings::Training training = Data();
    const bool isAhead = training && training->waitsAtStepNo == training->playButtonStepNo &&
                         GameServices::IsAnyTutorialActive();
    return CanRun() && !isAhead &&
           GameServices::Data(&Root::player, &Player::energy) >= Multiplier().GetMultiplier();
}

bool TrainingPlayButton::Run() {
    auto* const game = GameServices::Gameplay();
    if (!CanPlay() || !BattleId() || !game) return false;
    const Trainings::Training training = Data();
    const std::int32_t step = training ? training->stepNo : 0;
    const auto send = [&](game::ResultCallback onFinish) {
        return game->battleActions.TrainingRollDices(Multiplier().GetMultiplier(), std::abs(*BattleId()),
                                                     _forcedStep.value_or(step), std::move(onFinish));
    };
    const auto onResponse = [this, training](bool success) {
        if (success) OnSuccess(training);
    };
    if (!SendRoll(send, onResponse)) return false;
    _forcedStep.reset();
    _rolledStep = step;
    ThrowDice();
    return true;
}

bool TrainingPlayButton::BringsLevelUp() const {
    const Trainings::Training training = Data();
    return training && training->levelUpStepNo == _rolledStep + 1;
}

void TrainingPlayButton::OnSuccess(const Trainings::Training& training) {
    if (training) ++training->playButtonStepNo;
    _onRollSuccessEvent.Raise();
    const auto* const move = GameServices::Data(&Root::battleMove);
    if (!training || !move) return;
    const bool isShown = IsActiveAndEnabled() && IsRolling() && training == Data();
    if (isShown)
        training->rolledScore += RolledScore(*move);
    else
        training->ChangeScore(MyId(), RolledScore(*move));
}

}  // namespace client
