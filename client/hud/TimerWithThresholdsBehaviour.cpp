#include "client/hud/TimerWithThresholdsBehaviour.h"

#include <algorithm>
#include <utility>

namespace client {

void TimerWithThresholdsBehaviour::Describe(engine::Descriptor<TimerWithThresholdsBehaviour>& d) {
    d.Base<GenericTimerBehaviour>();
}

void TimerWithThresholdsBehaviour::SetTimer(std::function<std::int64_t()> currentTimestamp,
                                            std::int64_t endTimestamp,
                                            std::function<void()> timerEndedAction) {
    // Remove the old thresholds first: the timer ticks at once with the new time, which isn't meant for them.
    _callbacks.clear();
    GenericTimerBehaviour::SetTimer(std::move(currentTimestamp), endTimestamp, std::move(timerEndedAction));
}

void TimerWithThresholdsBehaviour::AddThreshold(std::int64_t secondsFromEnd, std::function<void()> callback) {
    if (secondsFromEnd < GetSecondsLeft())
        _callbacks.push_back({secondsFromEnd, std::move(callback)});
    else if (callback)
        callback();
}

void TimerWithThresholdsBehaviour::OnTick(std::int64_t secondsLeft) {
    // Remove the calls before making them, as one of them may set the timer again. The thresholds added last
    // are called first.
    const auto due =
        std::stable_partition(_callbacks.begin(), _callbacks.end(),
                              [secondsLeft](const auto& c) { return c.secondsFromEnd < secondsLeft; });
    const std::vector<TimerCallback> calls(std::make_move_iterator(due),
                                           std::make_move_iterator(_callbacks.end()));
    _callbacks.erase(due, _callbacks.end());
    for (auto call = calls.rbegin(); call != calls.rend(); ++call)
        if (call->action) call->action();
}

}  // namespace client
