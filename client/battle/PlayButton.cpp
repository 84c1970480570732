#include "client/battle/PlayButton.h"

#include <algorithm>

#include "client/battle/RollResult.h"
#include "client/core/PanelsManager.h"
#include "framework/core/Bind.h"
#include "framework/core/Format.h"
#include "framework/core/Logger.h"
#include "game/actions/Gameplay.h"
#include "game/model/BattleMove.h"
#include "game/model/Events.h"
#include "game/model/Root.h"

namespace client {

using framework::Bind;
using game::model::BattleMove;
using game::model::RaiseEvent;
using game::model::RollSlotType;
using game::model::Root;

namespace {

/// Between the dice' last movement and what it has brought.
constexpr float RESULT_DELAY_SECONDS = 0.2f;
/// In which one panel of a chain may follow another.
constexpr int FRAMES_BETWEEN_PANELS = 10;

constexpr HeldValues::Values ALL_VALUES = {PlayerValue::Energy, PlayerValue::Xp,    PlayerValue::Shields,
                                           PlayerValue::Gems,   PlayerValue::Level, PlayerValue::Score};
constexpr HeldValues::Values ONLY_SCORE = {PlayerValue::Score};

/// A panel that interrupts the rolling.
struct Interruption {
    PanelType panel;
    /// What the dice show to open it; None when other things do.
    RollSlotType reward = RollSlotType::None;
    /// Says whether yet another one follows when it closes.
    bool BattleMove::*isFollowed = nullptr;
};
constexpr Interruption INTERRUPTIONS[] = {
    {PanelType::GiftSend, RollSlotType::Gift},
    {PanelType::CritAttack, RollSlotType::Crit, &BattleMove::wasLevelUp},
    {PanelType::BossEventCritAttack, RollSlotType::Crit, &BattleMove::wasLevelUp},
    {PanelType::LevelUp, RollSlotType::None, &BattleMove::changedGuildRankingPosition},
    {PanelType::GuildRankingPositionChangedPanel},
};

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
    if (!move.slots || move.slots->Value().size() != 3) {
        if (auto* const log = framework::Services::Log()) log->Error("wrong roll result", this);
        // The dice won't end, and nothing would roll on.
        return OnRollError();
    }
    if (_progress != Progress::None) _progress = Progress::Answered;
    const std::int32_t update = _updateNumber = move.UpdateNumber();
    // The answer to a roll from before the screen was left comes without the flag. Its dice fall all the
    // same.
    _held = HeldValues(update, std::exchange(_sendStatsUpdateDelay, false) ? ALL_VALUES : ONLY_SCORE);
}

void PlayButton::OnEvent(const ShowRollResultEventData& event) {
    auto* const runner = GameServices::CoroutineRunner();
    if (!event.move || IsForeign(event.move) || !runner) return;
    const auto result = std::make_shared<RollResultEventData>(*event.move);
    result->battleId = _battleId;
    result->lineNo = _lineNo;
    result->held = _held;
    result->wasLevelUp = BringsLevelUp(*result);
    result->showLevelUpDelay = result->wasLevelUp ? LevelUpDelay() : 0;
    _untoldResults.push_back(result);
    runner->ScheduleWithSeconds(Bind(this, [this, result] { Tell(result); }), RESULT_DELAY_SECONDS);
}

void PlayButton::OnEvent(const DiceAnimationFinishedEventData& event) {
    if (IsForeign(event.move)) return;
    _progress = Progress::None;
    _held = {};
    _canRun = !event.move || !OpensPanel(*event.move);
    if (!event.move) return;
    if (!_canRun) {
        _isWaitingForPanel = true;
        _framesWithoutPanel = 0;
        _wasAutoModeActive = _isAutoMode;
        SetAutoMode(false);
    }
    if (!_isAutoMode) return;
    const auto& slots = event.move->slots;
    if (std::ranges::adjacent_find(slots, std::not_equal_to()) == slots.end())
        Run();
    else
        _delayedRun = StartRoutine(RunLater(this));
}

void PlayButton::OnEnable() {
    Listen(this);
    _canRun = true;
    if (auto* const manager = GameServices::GetService<PanelsManager>())
        manager->PanelClosedEvent().Subscribe<&PlayButton::OnPanelClosed>(this);
}

void PlayButton::OnDisable() {
    StopListening(this);
    if (auto* const manager = GameServices::GetService<PanelsManager>())
        manager->PanelClosedEvent().Unsubscribe<&PlayButton::OnPanelClosed>(this);
    StopRoutine(_autoModeRoutine);
    SetAutoMode(false);
    _isHolding = false;
    _isWaitingForPanel = false;
    _wasAutoModeActive = false;
    _sendStatsUpdateDelay = false;
    if (_progress == Progress::Agreed) OnRollMissed();
    if (_progress == Progress::Answered) TellUnseenResult();
    _held = {};
}

/// A panel may have closed before the dice were done, or never have opened.
void PlayButton::Update() {
    if (!_isWaitingForPanel) return;
    _framesWithoutPanel = IsRewardPanelDue() ? 0 : _framesWithoutPanel + 1;
    if (_framesWithoutPanel > FRAMES_BETWEEN_PANELS) Resume();
}

void PlayButton::OnApplicationPause(bool isPaused) {
    if (isPaused) SetAutoMode(false);
}

void PlayButton::BeginRoll() {
    RiseRollResultEvent(nullptr);
    while (!_untoldResults.empty()) Tell(_untoldResults.front());
    _progress = Progress::Asked;
    _canRun = false;
    _sendStatsUpdateDelay = true;
    RaiseEvent<DiceRollEventData>(DiceRollEventData::ActionType::Start);
}

void PlayButton::OnRollSuccess() {
    if (_progress != Progress::Asked) return;
    _progress = Progress::Agreed;
    if (!IsActiveAndEnabled()) OnRollMissed();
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
    _sendStatsUpdateDelay = false;
    // An answer that can't be shown may have brought points.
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

bool PlayButton::IsForeign(const RolledMove& move) const {
    return move && move->updateNumber != _updateNumber;
}

bool PlayButton::OpensPanel(const RollResultEventData& result) const {
    const bool hasReward = result.rewardType != RollSlotType::None;
    return BringsLevelUp(result) ||
           (hasReward && std::ranges::find(INTERRUPTIONS, result.rewardType, &Interruption::reward) !=
                             std::end(INTERRUPTIONS));
}

void PlayButton::Tell(RolledMove result) {
    if (std::erase(_untoldResults, result) == 0) return;
    // The player may leave while the dice still celebrate, and has then heard all of it.
    if (_progress == Progress::Answered) _progress = Progress::None;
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

/// The screen has closed, but a gift or a new level is not to be missed.
void PlayButton::TellUnseenResult() {
    _progress = Progress::None;
    _untoldResults.clear();
    const auto* const move = GameServices::Data(&Root::battleMove);
    if (!move) return;
    const auto result = ReadRollResult(*move);
    // Its panel would have told of the new level.
    if (result->rewardType == RollSlotType::Crit) result->rewardType = RollSlotType::None;
    result->held = _held;
    result->wasLevelUp = BringsLevelUp(*result);
    if (OpensPanel(*result)) RaiseEvent(result);
}

void PlayButton::OnPanelClosed(const framework::GamePanel<PanelType, GamePanelSettings>& panel) {
    const auto* const closed = std::ranges::find(INTERRUPTIONS, panel.Type(), &Interruption::panel);
    if (closed == std::end(INTERRUPTIONS)) return;
    const auto* const move = GameServices::Data(&Root::battleMove);
    if (!closed->isFollowed || (move && !(move->*closed->isFollowed))) Resume();
}

bool PlayButton::IsRewardPanelDue() const {
    const auto* const manager = GameServices::GetService<PanelsManager>();
    if (!manager) return false;
    if (HasMoreToTell() || manager->IsLoadingPanel()) return true;
    const auto open = manager->BackStack();
    return std::ranges::find_first_of(open, INTERRUPTIONS, {}, {}, &Interruption::panel) != open.end();
}

void PlayButton::Resume() {
    if (!std::exchange(_isWaitingForPanel, false)) return;
    _canRun = true;
    if (!std::exchange(_wasAutoModeActive, false)) return;
    SetAutoMode(true);
    Run();
}

}  // namespace client
