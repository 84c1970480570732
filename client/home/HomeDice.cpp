/*
 * Runs a dice roll as two parts that end independently: the animation of the throw and the
 * server's answer. `Roll` sends the request and starts the dice, `OnEvent` stores the answer and
 * lets them fall, and `Land` counts them down. `Finish` ends the roll after the last die, or at
 * once if the answer or an error finds no dice in the air. `_isRolling`, `_isAnswered` and
 * `_inTheAir` hold this progress, and `ShowState` derives the button and the texts from it.
 */
#include "client/home/HomeDice.h"

#include "client/core/DiceEvents.h"
#include "client/core/GameServices.h"
#include "client/core/PanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "client/core/UpdateEvents.h"
#include "engine/render/View.h"
#include "framework/core/Bind.h"
#include "game/actions/Gameplay.h"
#include "game/model/BattleMove.h"
#include "game/model/Events.h"
#include "game/model/Player.h"
#include "game/model/Rewards.h"

namespace client {

using game::model::RaiseEvent;
using game::model::RollSlotType;
using game::model::Root;

namespace {

// Three dice start 0, 0.14 and 0.28 seconds after the roll.
constexpr float SECONDS_BETWEEN = 0.14f;
constexpr engine::NameHash FACE("face");
constexpr engine::NameHash ROLL("roll");
constexpr engine::NameHash FALL("fall");

/// What the dice show before the first roll.
constexpr RollSlotType FIRST_FACES[] = {RollSlotType::Attack, RollSlotType::Shield, RollSlotType::Gift};

const char* TextFor(RollSlotType reward) {
    switch (reward) {
        case RollSlotType::Attack:
            return "T_HOME_ROLLED_ATTACK";
        case RollSlotType::Crit:
            return "T_HOME_ROLLED_CRIT";
        case RollSlotType::Energy:
            return "T_HOME_ROLLED_ENERGY";
        case RollSlotType::Xp:
        case RollSlotType::BigXp:
            return "T_HOME_ROLLED_XP";
        case RollSlotType::Shield:
            return "T_HOME_ROLLED_SHIELD";
        case RollSlotType::Gift:
            return "T_HOME_ROLLED_GIFT";
        default:
            return "T_HOME_ROLLED_NOTHING";
    }
}

}  // namespace

void HomeDice::Describe(engine::Descriptor<HomeDice>& d) {
    d.RequiredFields<&HomeDice::_dice, &HomeDice::_button, &HomeDice::_message, &HomeDice::_reward>();
    d.Methods<&HomeDice::Roll, &HomeDice::Land>();
}

void HomeDice::Setup(std::int64_t battleId, std::optional<std::int32_t> line) {
    _battleId = battleId;
    _line = line;
    ShowState();
}

void HomeDice::Roll() {
    auto* const game = GameServices::Gameplay();
    // Only one roll can run at a time, because `_inTheAir` and `_result` describe a single throw.
    if (!game || !_line || _isRolling) return;
    if (GameServices::Data(&Root::player, &game::model::Player::energy) < 1) return Say("T_HOME_NO_ENERGY");
    const game::BattleRoll roll{
        .line = *_line, .battleId = _battleId, .onError = framework::Bind<&HomeDice::Stop>(this)};
    // The state changes only after this call has succeeded, so a refused roll leaves the dice and
    // the button as they were.
    if (!game->battleActions.BattleRollDices(roll)) return;
    _isRolling = true;
    _isAnswered = false;
    // Counts all dice from the start, even those whose throw is still delayed, so that an early
    // answer waits for them too.
    _inTheAir = static_cast<int>(_dice.size());
    RaiseEvent<DiceRollEventData>(DiceRollEventData::ActionType::Start);
    _throws = engine::Sequence(*this);
    for (std::size_t i = 0; i < _dice.size(); ++i) {
        // The flag is still set from the last fall and must be cleared before the new throw.
        _dice[i]->SetBool(FALL, false);
        _throws.InsertCall(static_cast<float>(i) * SECONDS_BETWEEN,
                           [this, i] { _dice[i]->SetTrigger(ROLL); });
    }
    ShowState();
}

void HomeDice::Land() {
    // With three dice, the first two calls return here and the third ends the roll.
    if (--_inTheAir > 0) return;
    // After an error there is no answer, so nothing was held back.
    if (_isAnswered) Release(true);
    Finish();
}

void HomeDice::Stop() {
    // An error that comes after the answer is ignored, and so is one without a roll.
    if (!_isRolling || _isAnswered) return;
    RaiseEvent<DiceRollEventData>(DiceRollEventData::ActionType::Error);
    LetFall();
}

void HomeDice::OnEvent(const game::model::BattleMove& move) {
    // `ShowFaces` reads one slot for each die, so a move with a different number of slots can't be
    // the result.
    if (!_isRolling || _isAnswered || !move.slots || move.slots->Value().size() != _dice.size()) return;
    _isAnswered = true;
    _result.slots = move.slots->Value();
    _result.rewardType = ValueOf(move.type);
    _result.value = ValueOf(move.amount);
    _result.critResult = _result.rewardType == RollSlotType::Crit ? move.critResult : nullptr;
    _result.updateNumber = move.UpdateNumber();
    _result.wasLevelUp = move.wasLevelUp;
    _result.battleId = _battleId;
    _result.lineNo = _line;
    // With no dice in the air, `LetFall` goes straight to `Finish` without calling `Release`, so
    // nothing may be held back then.
    if (_inTheAir > 0) HoldBack();
    LetFall();
}

void HomeDice::Awake() {
    // `ShowFaces` runs on enabling, before any roll, and needs a slot for each die.
    _result.slots.assign(std::begin(FIRST_FACES), std::end(FIRST_FACES));
    // Also while another screen is shown, so that no new level is missed.
    Listen(this);
}

void HomeDice::OnEnable() {
    ShowFaces();
    ShowState();
}

void HomeDice::OnDisable() {
    _throws.Kill();
    // From here on the dice count as lying still, so an answer that comes later ends the roll in
    // `LetFall`. If the answer is already here, its changes are held back and must be released
    // now, because `Land` can't do it any more.
    if (std::exchange(_inTheAir, 0) == 0 || !_isAnswered) return;
    Release(false);
    Finish();
}

void HomeDice::ShowFaces() {
    for (std::size_t i = 0; i < _dice.size(); ++i) _dice[i]->SetInt(FACE, static_cast<int>(_result.slots[i]));
}

void HomeDice::LetFall() {
    ShowFaces();
    // The player has been elsewhere since the throw, and the dice lie still.
    if (_inTheAir == 0) return Finish();
    // The roll isn't over yet: `Land` ends it when the last die rests.
    for (const auto& die : _dice) die->SetBool(FALL, true);
}

void HomeDice::HoldBack() const {
    const std::int32_t update = _result.updateNumber;
    RaiseEvent<EnergyUpdateDelay>(update);
    RaiseEvent<XpUpdateDelay>(update);
    RaiseEvent<ShieldsUpdateDelay>(update);
    RaiseEvent<GemsUpdateDelay>(update);
    RaiseEvent<LevelUpdateDelay>(update);
}

void HomeDice::Release(bool isSeen) const {
    const std::int32_t update = _result.updateNumber;
    // Only a result that the player sees has a place on the screen from which the rewards can fly.
    const engine::Vec2 start =
        isSeen ? engine::View::Main().ToScreen(_message->Owner().WorldPosition()) : engine::Vec2();
    // The popup for the new level brings the energy itself.
    if (!_result.wasLevelUp || !isSeen) RaiseEvent<EnergyUpdateExecute>(update, start, isSeen);
    RaiseEvent<ShieldsUpdateExecute>(update, start);
    RaiseEvent<XpUpdateExecute>(update, start, false);
    RaiseEvent<LevelUpdateExecute>(update, start);
    RaiseEvent<ScoreUpdateExecute>(update, start);
}

void HomeDice::Finish() {
    _isRolling = false;
    // After an error the flag is false: no result is announced, and the previous one is shown
    // again.
    if (std::exchange(_isAnswered, false)) {
        _hasResult = true;
        RaiseEvent<RollResultEventData>(_result);
        // Other screens tell of a critical attack in a panel, which then leads on to the new level.
        if (_result.wasLevelUp && _result.rewardType == RollSlotType::Crit)
            PanelsManager::Show(PanelType::LevelUp,
                                LevelUpPanelConfig{.rewards = GameServices::Data()->levelUpRewards});
    }
    ShowState();
}

void HomeDice::ShowState() {
    _button->SetInteractable(_line && !_isRolling);
    // Without a line the last result is hidden too, and the text says that the dice rest.
    const bool showsResult = _hasResult && _line && !_isRolling;
    _reward->SetState(showsResult ? _result.rewardType : RollSlotType::None);
    if (_isRolling)
        Say("T_HOME_ROLLING");
    else if (showsResult)
        Say(TextFor(_result.rewardType), _result.value);
    else
        Say(_line ? "T_HOME_ROLL" : "T_HOME_DICE_REST");
}

void HomeDice::Say(const std::string& text, std::int64_t amount) {
    _message->Setup(text, "");
    _message->SetText(amount);
}

}  // namespace client
