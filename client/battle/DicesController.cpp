/*
 * Leads the dice through a roll, from the throw to the event that ends it. A `Start` event makes
 * them tumble, and the battle move that follows brings the faces to land on. Once the dice have
 * landed, a win gets a second round of animations for the celebration, while other rolls finish at
 * once. `_move` holds the result from its arrival until `Finish`, and marks a roll that
 * `OnDisable` still has to release.
 */
#include "client/battle/DicesController.h"

#include <algorithm>
#include <functional>

#include "client/battle/RollResult.h"
#include "client/core/GameServices.h"
#include "framework/core/Logger.h"
#include "game/model/Events.h"
#include "game/model/Root.h"

namespace client {

using game::model::RaiseEvent;

void DicesController::Describe(engine::Descriptor<DicesController>& d) {
    using Dices = DicesController;
    d.RequiredFields<&Dices::_dices, &Dices::_throwSound, &Dices::_bigWinSound, &Dices::_normalWinSound,
                     &Dices::_requirements>();
    d.Methods<&Dices::ShowRollResult1, &Dices::ShowRollResult2, &Dices::AnimationFinished>();
}

void DicesController::OnEvent(const DiceRollEventData& roll) {
    // No result will follow a failed roll, so the dice go back to rest on their latest faces.
    if (roll.action == DiceRollEventData::ActionType::Error) return ResetDices();
    if (roll.action != DiceRollEventData::ActionType::Start) return;
    for (std::size_t i = 0; i < _dices.size(); ++i) _dices[i]->StartRoll(static_cast<int>(i));
    _throwSound->Play();
}

void DicesController::OnEvent(const game::model::BattleMove& move) {
    if (move.wasMissed) return;
    const auto result = ReadRollResult(move);
    const auto& slots = result->slots;
    // The slots are matched to the dice by index below, so the counts must agree.
    if (slots.size() != _dices.size()) {
        if (auto* const log = framework::Services::Log()) log->Error("wrong roll result", this);
        return ResetDices();
    }
    _animationsToFinish = static_cast<int>(_dices.size());
    _move = result;
    _wasWin = false;
    // A win means that no two neighbours differ, so all faces are equal.
    _isWin = std::ranges::adjacent_find(slots, std::not_equal_to()) == slots.end();
    // Only the first two dice count. Attack, Attack, Gift is almost a win; Gift, Attack, Attack is
    // not. A full win sets it too.
    const bool almostWin = slots[0] == slots[1];
    for (std::size_t i = 0; i < _dices.size(); ++i) _dices[i]->FinishRoll(slots[i], almostWin);
}

void DicesController::ShowRollResult1() {
    if (_move && _requirements->IsMetForShowRollResult1(_move->rewardType))
        RaiseEvent<ShowRollResultEventData>(_move);
}

void DicesController::ShowRollResult2() {
    if (_move && _requirements->IsMetForShowRollResult2(_move->rewardType))
        RaiseEvent<ShowRollResultEventData>(_move);
}

void DicesController::AnimationFinished() {
    if (CountDownAnimations()) CelebrateOrFinish();
}

void DicesController::OnEnable() {
    Listen(this);
    // The result of the last roll may have arrived while the dice were disabled.
    const auto* const move = GameServices::Data(&game::model::Root::battleMove);
    const auto slots = move ? ReadRollResult(*move)->slots : std::vector<game::model::RollSlotType>();
    // Without a move the list is empty, and the dice keep the faces they had.
    if (slots.size() == _dices.size())
        for (std::size_t i = 0; i < slots.size(); ++i) _dices[i]->SetFace(slots[i]);
    ResetDices();
}

void DicesController::OnDisable() {
    StopListening(this);
    ResetDices();
    // A roll that is still open must end here, or whoever waits for
    // `DiceAnimationFinishedEventData` would not hear of it.
    if (_move) ReleaseRoll();
}

void DicesController::CelebrateOrFinish() {
    for (const auto& die : _dices) die->ShowWinAnimation(_isWin);
    // Clearing `_isWin` makes the next call, after the celebration, go on to `Finish` instead of
    // celebrating again.
    if (std::exchange(_isWin, false)) {
        _animationsToFinish = static_cast<int>(_dices.size());
        _wasWin = true;
        return _bigWinSound->Play();
    }
    // After a win this is skipped: the big sound has been played, and the result is left to
    // `ShowRollResult1` and `ShowRollResult2`.
    if (!_wasWin) {
        _normalWinSound->Play();
        RaiseEvent<ShowRollResultEventData>(_move);
    }
    Finish();
}

void DicesController::ResetDices() {
    for (const auto& die : _dices) die->ResetState();
}

/// Ends the roll and raises the events for its result at once, because the dice can't show it any more.
void DicesController::ReleaseRoll() {
    ShowRollResult1();
    ShowRollResult2();
    Finish();
}

void DicesController::Finish() {
    // `_move` is already empty when the listeners run, so the roll can't be released a second
    // time.
    RaiseEvent<DiceAnimationFinishedEventData>(std::exchange(_move, nullptr));
}

}  // namespace client
