#include "client/battle/PlayButton.h"

#include <algorithm>

#include "client/battle/RollResult.h"
#include "client/core/GamePanel.h"
#include "client/core/GameServices.h"
#include "client/core/NewLevels.h"
#include "client/core/PanelsManager.h"
#include "framework/core/Bind.h"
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
constexpr HeldValues::Values ONLY_SCORE = {PlayerValue::Score};

}  // namespace

void PlayButton::Describe(engine::Descriptor<PlayButton>& d) {
    d.RequiredFields<&PlayButton::_multiplier, &PlayButton::_button, &PlayButton::_autoModeSwitch>();
    d.Fields<&PlayButton::_holdDelaySec, &PlayButton::_autoRunDelaySec, &PlayButton::_rollResultEvent>();
}

void PlayButton::Setup(std::optional<std::int64_t> battleId, std::optional<std::int32_t> lineNo) {
    _battleId = battleId;
    _lineNo = lineNo;
}

void PlayButton::OnPointerDown(engine::PointerEvent& event) {
    if (!_button->IsInteractable()) return;
    if (_isAutoMode) return SetAutoMode(false);
    if (_button->Takes(event.tap)) Run();
    _isHolding = true;
    StopRoutine(_autoModeRoutine);
    if (_holdDelaySec > 0) _autoModeRoutine = StartRoutine(WatchHolding(this));
}

void PlayButton::OnPointerUp(engine::PointerEvent&) {
    _isHolding = false;
    StopRoutine(_autoModeRoutine);
}

void PlayButton::OnEvent(const game::model::BattleMove& move) {
    if (!move.CanBeShown()) {
        if (auto* const log = framework::Services::Log()) log->Error("wrong roll result", this);
        // The dice can't show this result. They would never finish, and the player couldn't roll again.
        return OnRollError();
    }
    if (move.wasMissed) return;
    // Don't check whether a roll was in progress. The server may carry out a roll for which the player seemed
    // to have too little energy, and a roll from before the screen was last opened may have just ended.
    _progress = Progress::HasResult;
    _announcementsLeft = ValueOf(move.type) == RollSlotType::Crit ? 2 : 1;
    const std::int32_t update = _updateNumber = move.UpdateNumber();
    // `_holdsBackStats` isn't set if the roll began before the screen was last opened. The dice show the
    // result anyway, so hold back at least the score until then.
    _held.Add(HeldValues(update, std::exchange(_holdsBackStats, false) ? ALL_VALUES : ONLY_SCORE));
}

void PlayButton::OnEvent(const game::model::Player& player) {
    if (!_playerUpdate || player.UpdateNumber() == *_playerUpdate) return;
    _playerUpdate.reset();
    _held.Add(HeldValues(player.UpdateNumber(), ALL_VALUES));
}

void PlayButton::OnEvent(const ShowRollResultEventData& event) {
    auto* const runner = GameServices::CoroutineRunner();
    if (!event.move || IsOtherRoll(event.move) || !runner) return;
    const auto result = std::make_shared<RollResultEventData>(*event.move);
    result->battleId = _battleId;
    result->lineNo = _lineNo;
    // The new level may have arrived in a different update than the roll.
    const bool hasLevel = result->wasLevelUp || result->updateNumber == _updateWithLevel;
    if (const auto level = hasLevel ? std::nullopt : NewLevels::TakeWaitingLevel()) {
        _updateWithLevel = result->updateNumber;
        _held.Add(*level);
    }
    result->held = _held;
    result->wasLevelUp = BringsLevelUp(*result);
    result->showLevelUpDelay = result->wasLevelUp ? LevelUpDelay() : 0;
    _unannouncedResults.push_back(result);
    runner->ScheduleWithSeconds(Bind(this, [this, result] { Announce(result); }), RESULT_DELAY_SECONDS);
}

void PlayButton::OnEvent(const DiceAnimationFinishedEventData& event) {
    if (IsOtherRoll(event.move)) return;
    _progress = Progress::None;
    _held = {};
    _canRun = !event.move || !OpensPanel(*event.move);
    if (!event.move) return;
    if (!_canRun) {
        _isWaitingForPanels = true;
        _framesOnTop = 0;
        _wasAutoModeActive = _isAutoMode;
        SetAutoMode(false);
    }
    if (!_isAutoMode || IsHidden()) return;
    const auto& slots = event.move->slots;
    if (std::ranges::adjacent_find(slots, std::not_equal_to()) == slots.end())
        Run();
    else
        _delayedRun = StartRoutine(RunLater(this));
}

void PlayButton::OnEnable() {
    Listen(this);
    _canRun = true;
    // If the player has returned at once, the last events about the previous roll are still pending. Ignore
    // them, because its result was announced when the screen closed.
    _updateNumber = 0;
}

void PlayButton::OnDisable() {
    StopListening(this);
    StopRoutine(_autoModeRoutine);
    SetAutoMode(false);
    _isHolding = false;
    _isWaitingForPanels = false;
    _wasAutoModeActive = false;
    _holdsBackStats = false;
    _playerUpdate.reset();
    if (_progress == Progress::Accepted) {
        if (auto* const move = GameServices::Writable(&Root::battleMove)) move->wasMissed = true;
        OnRollMissed();
    }
    if (_progress == Progress::HasResult) AnnounceUnseenResult();
    _held = {};
}

void PlayButton::Update() {
    if (!_isAutoMode && !_isWaitingForPanels) return;
    // Don't spend energy on rolls that the player can't see. A roll that is still in progress may have opened
    // the panel that covers the screen: automatic rolling then continues after that panel.
    if (_canRun && IsHidden()) SetAutoMode(false);
    if (!_isWaitingForPanels) return;
    const auto* const screen = Owner().GetInParents<GamePanel>();
    const bool isOnTop = !HasMoreToAnnounce() && !(screen && PanelsManager::IsCovered(screen->Type()));
    _framesOnTop = isOnTop ? _framesOnTop + 1 : 0;
    if (_framesOnTop > FRAMES_BETWEEN_PANELS) Resume();
}

void PlayButton::OnApplicationPause(bool isPaused) {
    if (isPaused) SetAutoMode(false);
}

void PlayButton::BeginRoll() {
    while (!_unannouncedResults.empty()) Announce(_unannouncedResults.front());
    RiseRollResultEvent(nullptr);
    _progress = Progress::Requested;
    _canRun = false;
    _holdsBackStats = true;
    const auto* const player = GameServices::Data(&Root::player);
    if (player) _playerUpdate = player->UpdateNumber();
    RaiseEvent<DiceRollEventData>(DiceRollEventData::ActionType::Start);
}

void PlayButton::OnRollSuccess() {
    const bool isMissed = !IsActiveAndEnabled();
    // Don't check `_progress` if the result is missed. A player who has left and returned may have rolled
    // twice: the first result then resets `_progress`, but the second can still be missed.
    if (!isMissed && _progress != Progress::Requested) return;
    _progress = Progress::Accepted;
    // If two results have arrived in the same frame, the tree already contains the second one, so the first
    // call marks the wrong roll. The call for the second result then corrects this.
    if (auto* const move = GameServices::Writable(&Root::battleMove)) move->wasMissed = isMissed;
    if (isMissed) OnRollMissed();
}

game::ResultCallback PlayButton::AwaitRoll(std::function<void()> onSuccess) {
    auto* const game = GameServices::Gameplay();
    if (!game) return {};
    const auto finish = [this, onSuccess = std::move(onSuccess)](bool success) {
        success ? onSuccess() : OnRollError();
    };
    return game->Await(Bind(this, finish));
}

void PlayButton::OnRollError() {
    SetAutoMode(false);
    _progress = Progress::None;
    _holdsBackStats = false;
    _playerUpdate.reset();
    _held = {};
    // Show the points that are held back, such as those from a gift or from a result that the dice can't
    // show.
    RaiseEvent<ScoreUpdateExecute>(_updateNumber, ScoreUpdateExecute::NOWHERE);
    RaiseEvent<DiceRollEventData>(DiceRollEventData::ActionType::Error);
    _canRun = true;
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

engine::Routine PlayButton::WatchHolding(engine::Ref<PlayButton> button) {
    co_await engine::Seconds(button->_holdDelaySec);
    if (!std::exchange(button->_isHolding, false)) co_return;
    button->SetAutoMode(true);
    button->Run();
}

engine::Routine PlayButton::RunLater(engine::Ref<PlayButton> button) {
    co_await engine::Seconds(button->_autoRunDelaySec);
    button->Run();
}

bool PlayButton::IsOtherRoll(const RolledMove& move) const {
    return move && move->updateNumber != _updateNumber;
}

bool PlayButton::IsHidden() const {
    const auto* const screen = Owner().GetInParents<GamePanel>();
    return screen && !screen->IsVisible();
}

bool PlayButton::OpensPanel(const RollResultEventData& result) const {
    return result.rewardType == RollSlotType::Gift || result.rewardType == RollSlotType::Crit ||
           BringsLevelUp(result);
}

void PlayButton::Announce(RolledMove result) {
    if (std::erase(_unannouncedResults, result) == 0) return;
    // From here on, leaving the screen while the dice celebrate must not announce the result again.
    if (--_announcementsLeft <= 0 && _progress == Progress::HasResult) _progress = Progress::None;
    RiseRollResultEvent(result);
    auto* const runner = GameServices::CoroutineRunner();
    if (result->showLevelUpDelay <= 0 || !runner) return;
    ++_duePopups;
    runner->ScheduleWithSeconds(Bind(this, [this] { --_duePopups; }), result->showLevelUpDelay);
}

void PlayButton::RiseRollResultEvent(const RolledMove& result) {
    _rollResultEvent.Raise(result.get());
    if (result) RaiseEvent(result);
}

/// Announces the last roll after its dice have disappeared, but only if it brought a gift or a new level.
void PlayButton::AnnounceUnseenResult() {
    _progress = Progress::None;
    _unannouncedResults.clear();
    const auto* const move = GameServices::Data(&Root::battleMove);
    if (!move) return;
    const auto result = ReadRollResult(*move);
    // Otherwise the new level would wait for the panel of the critical attack, which doesn't open any more.
    if (result->rewardType == RollSlotType::Crit) result->rewardType = RollSlotType::None;
    result->held = _held;
    result->wasLevelUp = BringsLevelUp(*result);
    if (OpensPanel(*result)) RaiseEvent(result);
}

void PlayButton::Resume() {
    _isWaitingForPanels = false;
    _canRun = true;
    if (!std::exchange(_wasAutoModeActive, false)) return;
    SetAutoMode(true);
    Run();
}

}  // namespace client
