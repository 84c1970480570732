#include "client/battle/PlayButton.h"

#include <algorithm>

#include "client/battle/RollResult.h"
#include "client/core/GamePanel.h"
#include "client/core/GameServices.h"
#include "client/core/NewLevels.h"
#include "client/core/PanelsManager.h"
#include "engine/core/Engine.h"
#include "framework/core/Bind.h"
#include "framework/core/CallAfter.h"
#include "framework/core/Format.h"
#include "framework/core/Logger.h"
#include "game/actions/Gameplay.h"
#include "game/model/BattleMove.h"
#include "game/model/Events.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

using framework::Bind;
using game::model::RaiseEvent;
using game::model::RollSlotType;
using game::model::Root;

namespace {

/// The pause between the dice showing a result and its announcement.
constexpr float RESULT_DELAY_SECONDS = 0.2f;
/// How many frames may pass between two panels that the same roll opens.
constexpr int FRAMES_BETWEEN_PANELS = 10;

constexpr HeldValues::Values ALL_VALUES = {PlayerValue::Energy, PlayerValue::Xp,    PlayerValue::Shields,
                                           PlayerValue::Gems,   PlayerValue::Level, PlayerValue::Score};

bool OpensPanel(const RollResultEventData& result) {
    return result.wasLevelUp || result.rewardType == RollSlotType::Gift ||
           result.rewardType == RollSlotType::Crit;
}

}  // namespace

/// A roll, from its request until its whole result has been announced. The request's callback refers to this
/// object, so a late response can't be taken for that of another roll.
struct PlayButton::PendingRoll {
    /// Whether the server still has to respond.
    bool isAwaited = false;
    /// Empty until the server has responded, and again after the player has left.
    RollResultEventData result;
    /// Changes that wait until the dice have shown the result.
    HeldValues held;
    /// How often the result will still be announced: critical attacks are announced twice, and only the
    /// second time opens their panel.
    int announcementsLeft = 0;
    /// When the popup for a new level opens, in game time.
    double levelUpTime = 0;
    /// The latest update that the top bar already shows or holds back.
    std::int32_t latestUpdate = 0;

    bool IsAnnounced() const { return !isAwaited && announcementsLeft == 0; }
    void Hold(std::int32_t update) {
        if (std::exchange(latestUpdate, update) != update) held.Add(HeldValues(update, ALL_VALUES));
    }
    void SetResult(const game::model::BattleMove& move) {
        result = *ReadRollResult(move);
        announcementsLeft = result.rewardType == RollSlotType::Crit ? 2 : 1;
        isAwaited = false;
    }
};

PlayButton::PlayButton() : _roll(std::make_shared<PendingRoll>()) {}

void PlayButton::Describe(engine::Descriptor<PlayButton>& d) {
    d.RequiredFields<&PlayButton::_multiplier, &PlayButton::_button, &PlayButton::_autoModeSwitch>();
    d.Fields<&PlayButton::_holdDelaySec, &PlayButton::_autoRunDelaySec, &PlayButton::_rollResultEvent>();
}

void PlayButton::Setup(std::optional<std::int64_t> battleId, std::optional<std::int32_t> lineNo) {
    // If the last roll's result hasn't arrived yet, it belongs to the former line.
    if (battleId != _battleId || lineNo != _lineNo) _roll = std::make_shared<PendingRoll>();
    _battleId = battleId;
    _lineNo = lineNo;
}

bool PlayButton::IsRolling() const {
    return !_roll->IsAnnounced() || GetEngine().GetClock().Time() < _roll->levelUpTime;
}

void PlayButton::ClearResult() {
    if (!IsRolling()) _rollResultEvent.Raise(nullptr);
}

void PlayButton::OnPointerDown(engine::PointerEvent& event) {
    if (!_button->IsInteractable()) return;
    if (_isAutoMode) return SetAutoMode(false);
    if (_button->Takes(event.tap)) Run();
    StopRoutine(_autoModeRoutine);
    const auto start = [this] {
        SetAutoMode(true);
        Run();
    };
    if (_holdDelaySec > 0)
        _autoModeRoutine = StartRoutine(framework::CallAfter(engine::Seconds(_holdDelaySec), start));
}

void PlayButton::OnPointerUp(engine::PointerEvent&) {
    StopRoutine(_autoModeRoutine);
}

void PlayButton::OnEvent(const game::model::BattleMove& move) {
    // The roll's request fails, too, so `OnResponse` ends the roll.
    if (!move.CanBeShown()) {
        if (auto* const log = framework::Services::Log()) log->Error("wrong roll result", this);
        return;
    }
    if (move.wasMissed) return;
    // `OnResponse` has already set the result, unless the wait for it had ended. Read it again, because
    // trainings have just changed the opponent of a critical attack.
    _roll->SetResult(move);
    _roll->Hold(move.UpdateNumber());
}

void PlayButton::OnEvent(const game::model::Player& player) {
    // Each new update may reveal what the roll brings.
    if (!_roll->IsAnnounced()) _roll->Hold(player.UpdateNumber());
}

void PlayButton::OnEvent(const ShowRollResultEventData& event) {
    if (!IsLatest(event.move)) return;
    RollResultEventData& result = _roll->result;
    // The new level may have arrived in a different update than the roll.
    if (const auto level = result.wasLevelUp ? std::nullopt : NewLevels::TakeWaitingLevel()) {
        result.wasLevelUp = true;
        _roll->held.Add(*level);
    }
    result.wasLevelUp = result.wasLevelUp || BringsLevelUp();
    const auto announce = [this, roll = _roll] { Announce(*roll); };
    StartRoutine(framework::CallAfter(engine::Seconds(RESULT_DELAY_SECONDS), announce));
}

void PlayButton::OnEvent(const DiceAnimationFinishedEventData& event) {
    if (!IsLatest(event.move)) return;
    const auto& slots = event.move->slots;
    const bool hasCelebrated = std::ranges::adjacent_find(slots, std::not_equal_to()) == slots.end();
    // A celebration without a reward doesn't raise `ShowRollResultEventData`.
    if (hasCelebrated) AnnounceRest();
    _canRun = !OpensPanel(_roll->result);
    if (!_canRun) {
        StartRoutine(WaitForPanels(this, _isAutoMode));
        SetAutoMode(false);
    }
    if (!_isAutoMode) return;
    if (hasCelebrated) return RunAutomatically();
    const auto run = [this] { RunAutomatically(); };
    _delayedRun = StartRoutine(framework::CallAfter(engine::Seconds(_autoRunDelaySec), run));
}

void PlayButton::OnEnable() {
    Listen(this);
    _canRun = true;
}

void PlayButton::OnDisable() {
    StopListening(this);
    SetAutoMode(false);
    // If the result hasn't arrived yet, the player may return before it does.
    if (_roll->isAwaited) {
        _roll->held = {};
        return;
    }
    // The event for the result may still be pending. Ignore it, even if the player returns at once.
    auto* const move = GameServices::Writable(&Root::battleMove);
    if (move && move->UpdateNumber() == _roll->result.updateNumber) move->wasMissed = true;
    AnnounceUnseen(*_roll);
}

void PlayButton::OnApplicationPause(bool isPaused) {
    if (isPaused) SetAutoMode(false);
}

bool PlayButton::SendRoll(const std::function<bool(game::ResultCallback)>& send,
                          game::ResultCallback onResponse) {
    const auto roll = std::make_shared<PendingRoll>();
    const auto finish = [this, roll, onResponse = std::move(onResponse)](bool success) {
        OnResponse(roll, success);
        if (onResponse) onResponse(success);
    };
    auto* const game = GameServices::Gameplay();
    if (!game || !send(game->Await(Bind(this, finish)))) return false;
    AnnounceRest();
    _roll = roll;
    return true;
}

void PlayButton::ThrowDice() {
    _rollResultEvent.Raise(nullptr);
    _roll->isAwaited = true;
    if (const auto* const player = GameServices::Data(&Root::player))
        _roll->latestUpdate = player->UpdateNumber();
    _canRun = false;
    RaiseEvent<DiceRollEventData>(DiceRollEventData::ActionType::Start);
}

void PlayButton::SetAutoMode(bool isAuto) {
    if (_isAutoMode == isAuto) return;
    if (auto* const log = framework::Services::Log())
        log->Info(framework::SafeFormat("setting auto mode: {0}", isAuto));
    _isAutoMode = isAuto;
    StopRoutine(_autoModeRoutine);
    _multiplier->SaveMultiplier(isAuto);
    StopRoutine(_delayedRun);
    const auto show = [this] { _autoModeSwitch->SetState(_isAutoMode); };
    if (auto* const runner = GameServices::CoroutineRunner()) runner->ScheduleWithFrames(1, Bind(this, show));
}

engine::Routine PlayButton::WaitForPanels(engine::Ref<PlayButton> button, bool wasAutoMode) {
    const auto* const screen = button->Owner().GetInParents<GamePanel>();
    for (int framesOnTop = 0; framesOnTop <= FRAMES_BETWEEN_PANELS;) {
        co_await engine::NextFrame();
        const bool isOnTop = !button->IsRolling() && !(screen && PanelsManager::IsCovered(screen->Type()));
        framesOnTop = isOnTop ? framesOnTop + 1 : 0;
    }
    button->_canRun = true;
    if (wasAutoMode) button->SetAutoMode(true);
    if (button->_isAutoMode) button->Run();
}

void PlayButton::OnResponse(const std::shared_ptr<PendingRoll>& roll, bool success) {
    const bool isMissed = roll != _roll || !IsActiveAndEnabled();
    auto* const move = GameServices::Writable(&Root::battleMove);
    if (!success || !move) {
        *roll = {};
        if (!isMissed) OnRollError();
        return;
    }
    move->wasMissed = isMissed;
    roll->SetResult(*move);
    if (isMissed) return AnnounceUnseen(*roll);
    // The button still works if the player has left and returned, or if there seemed to be too little energy
    // for this roll. Let the dice show the result before the next roll.
    _canRun = false;
}

void PlayButton::OnRollError() {
    SetAutoMode(false);
    _canRun = true;
    // Show the points that are held back, such as those from a gift.
    RaiseEvent<ScoreUpdateExecute>(0, ScoreUpdateExecute::NOWHERE);
    RaiseEvent<DiceRollEventData>(DiceRollEventData::ActionType::Error);
}

bool PlayButton::IsLatest(const RolledMove& move) const {
    return move && move->updateNumber == _roll->result.updateNumber;
}

void PlayButton::RunAutomatically() {
    const auto* const screen = Owner().GetInParents<GamePanel>();
    if (screen && !screen->IsVisible()) return SetAutoMode(false);
    Run();
}

void PlayButton::Announce(PendingRoll& roll) {
    if (roll.announcementsLeft == 0) return;
    const auto result = std::make_shared<RollResultEventData>(roll.result);
    result->held = roll.held;
    if (--roll.announcementsLeft == 0) roll.held = {};
    result->battleId = _battleId;
    result->lineNo = _lineNo;
    result->showLevelUpDelay = result->wasLevelUp ? LevelUpDelay() : 0;
    roll.levelUpTime = GetEngine().GetClock().Time() + result->showLevelUpDelay;
    _rollResultEvent.Raise(result.get());
    RaiseEvent(result);
}

void PlayButton::AnnounceRest() {
    while (_roll->announcementsLeft > 0) Announce(*_roll);
}

void PlayButton::AnnounceUnseen(PendingRoll& roll) const {
    const auto result = std::make_shared<RollResultEventData>(std::exchange(roll.result, {}));
    result->held = std::exchange(roll.held, {});
    if (std::exchange(roll.announcementsLeft, 0) == 0) return;
    // Otherwise the new level would wait for the panel of the critical attack, which doesn't open any more.
    if (result->rewardType == RollSlotType::Crit) result->rewardType = RollSlotType::None;
    result->wasLevelUp = result->wasLevelUp || BringsLevelUp();
    if (OpensPanel(*result)) RaiseEvent(result);
}

}  // namespace client
