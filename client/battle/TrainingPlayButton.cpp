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

void TrainingPlayButton::Describe(engine::Descriptor<TrainingPlayButton>& d) {
    d.Base<PlayButton>();
    d.Fields<&TrainingPlayButton::_onRollSuccessEvent>();
}

std::int64_t TrainingPlayButton::RolledScore(const game::model::BattleMove& move) {
    switch (ValueOf(move.type)) {
        case RollSlotType::Attack:
            return ValueOf(move.amount);
        case RollSlotType::Crit:
            return move.critResult ? move.critResult->score : 0;
        default:
            return 0;
    }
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
    const bool isSent = game->battleActions.TrainingRollDices(
        Multiplier().GetMultiplier(), std::abs(*BattleId()), _forcedStep.value_or(step),
        AwaitRoll([this, training] { OnSuccess(training); }));
    if (!isSent) return false;
    _forcedStep.reset();
    _rolledStep = step;
    BeginRoll();
    return true;
}

bool TrainingPlayButton::BringsLevelUp(const RollResultEventData& result) const {
    const Trainings::Training training = Data();
    return PlayButton::BringsLevelUp(result) || (training && training->levelUpStepNo == _rolledStep + 1);
}

void TrainingPlayButton::OnSuccess(const Trainings::Training& training) {
    if (training) ++training->playButtonStepNo;
    _onRollSuccessEvent.Raise();
    _acceptedTraining = training;
    OnRollSuccess();
}

void TrainingPlayButton::OnRollMissed() {
    const auto* const move = GameServices::Data(&Root::battleMove);
    // The screen has closed and can't add the points itself.
    if (_acceptedTraining && move) _acceptedTraining->ChangeScore(MyId(), RolledScore(*move));
    PlayButton::OnRollMissed();
}

}  // namespace client
