#pragma once

#include "framework/ui/GenericTimerBehaviour.h"

namespace client {

/// A countdown that can also make calls before its end, when a certain number of seconds is left.
class TimerWithThresholdsBehaviour final : public framework::GenericTimerBehaviour {
public:
    static void Describe(engine::Descriptor<TimerWithThresholdsBehaviour>& d);

    /// Also removes all thresholds.
    void SetTimer(std::function<std::int64_t()> currentTimestamp, std::int64_t endTimestamp,
                  std::function<void()> timerEndedAction) override;
    /// Calls `callback` when `secondsFromEnd` are left, or immediately if that time has already come.
    void AddThreshold(std::int64_t secondsFromEnd, std::function<void()> callback);

private:
    struct TimerCallback {
        std::int64_t secondsFromEnd;
        std::function<void()> action;
    };

    void OnTick(std::int64_t secondsLeft) override;

    std::vector<TimerCallback> _callbacks;
};

}  // namespace client
