#include "framework/ui/GenericTimerBehaviour.h"

#include <algorithm>
#include <utility>

#include "engine/core/Engine.h"
#include "framework/core/FindService.h"
#include "framework/core/ICoroutineRunner.h"
#include "framework/core/ILocalization.h"
#include "framework/core/Logger.h"
#include "framework/ui/TimeFormatter.h"

namespace framework {
namespace {

enum LabelState { SHOWN, HIDDEN };

}  // namespace

void GenericTimerBehaviour::Describe(engine::Descriptor<GenericTimerBehaviour>& d) {
    d.Fields<&GenericTimerBehaviour::_timerLabelMultiSwitch, &GenericTimerBehaviour::_timerText,
             &GenericTimerBehaviour::_timerTextSetter, &GenericTimerBehaviour::_canBeNegative,
             &GenericTimerBehaviour::_timerType>();
}

void GenericTimerBehaviour::SetTimer(std::function<std::int64_t()> currentTimestamp,
                                     std::int64_t endTimestamp, std::function<void()> timerEndedAction) {
    if (IsSetTooOften()) return;
    _currentTimestamp = std::move(currentTimestamp);
    _endTimestamp = endTimestamp;
    _timerEndedAction = std::move(timerEndedAction);
    _wasSet = true;
    if (GetSecondsLeft() <= 0 && !_canBeNegative) return StopAndHideTimer();

    if (_timerLabelMultiSwitch) _timerLabelMultiSwitch->SetState(SHOWN);
    ShowTime(TimeText());
    RestartTicks();
    if (GetSecondsLeft() <= 0) CallTimerEndedAction();
}

void GenericTimerBehaviour::StopAndHideTimer() {
    ++_round;
    _wasSet = false;
    _timerEndedAction = nullptr;
    if (_timerLabelMultiSwitch) _timerLabelMultiSwitch->SetState(HIDDEN);
    ShowTime("");
}

void GenericTimerBehaviour::OnTimerEnded() {
    const auto action = std::exchange(_timerEndedAction, nullptr);
    StopAndHideTimer();
    if (action) action();
}

std::int64_t GenericTimerBehaviour::GetSecondsLeft() const {
    if (!_currentTimestamp) return 0;
    const std::int64_t left = _endTimestamp - _currentTimestamp();
    return _canBeNegative ? left : std::max<std::int64_t>(left, 0);
}

void GenericTimerBehaviour::Awake() {
    if (!_wasSet) StopAndHideTimer();
}

void GenericTimerBehaviour::OnEnable() {
    if (!_wasSet) return;
    if (_canBeNegative || GetSecondsLeft() > 0)
        RestartTicks();
    else
        StopAndHideTimer();
}

bool GenericTimerBehaviour::IsSetTooOften() {
    const int frame = GetEngine().GetClock().Frame();
    _setOnSameFrameCounter = std::exchange(_timerSetFrame, frame) == frame ? _setOnSameFrameCounter + 1 : 1;
    if (_setOnSameFrameCounter <= MAX_SET_FOR_SAME_FRAME) return false;
    if (Logger* const log = Services::Log())
        log->Warning(SafeFormat("{0} set {1} on same frame, is it a bug?", engine::TypeName(typeid(*this)),
                                _setOnSameFrameCounter),
                     &Owner());
    return true;
}

void GenericTimerBehaviour::RestartTicks() {
    ++_round;
    if (auto* const runner = FindService<ICoroutineRunner>()) runner->Run(RunTicks(this, _round));
}

engine::Routine GenericTimerBehaviour::RunTicks(engine::Ref<GenericTimerBehaviour> timer, int round) {
    while (timer && timer->_round == round && timer->Tick()) co_await engine::RealSeconds(1);
}

bool GenericTimerBehaviour::Tick() {
    const int round = _round;
    const std::int64_t secondsLeft = GetSecondsLeft();
    OnTick(secondsLeft);
    if (_round != round) return false;
    if (secondsLeft <= 0 && !_canBeNegative) {
        OnTimerEnded();
        return false;
    }
    // A late tick may have skipped 0, so check for all values below it, too.
    if (secondsLeft <= 0) CallTimerEndedAction();
    if (_round != round) return false;
    ShowTime(TimeText());
    return true;
}

void GenericTimerBehaviour::CallTimerEndedAction() {
    if (const auto action = std::exchange(_timerEndedAction, nullptr)) action();
}

std::string GenericTimerBehaviour::TimeText() const {
    const std::int64_t left = GetSecondsLeft();
    switch (_timerType) {
        case GenericTimerType::Stopwatch:
            return TimeFormatter::StopWatch(left);
        case GenericTimerType::StopwatchWithDays:
            return TimeFormatter::StopWatchWithDays(left, FindService<ILocalization>());
        default:
            return TimeFormatter::FormatToHumanReadable(left, 2, FindService<ILocalization>());
    }
}

void GenericTimerBehaviour::ShowTime(const std::string& text) {
    if (_timerText) _timerText->SetText(text);
    if (_timerTextSetter) _timerTextSetter->SetText(text);
}

}  // namespace framework
