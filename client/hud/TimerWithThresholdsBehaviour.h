#pragma once

#include "framework/ui/GenericTimerBehaviour.h"

namespace client {

/// A countdown that also calls when so many seconds are left.
class TimerWithThresholdsBehaviour final : public framework::GenericTimerBehaviour {
public:
    static void Describe(engine::Descriptor<TimerWithThresholdsBehaviour>& d);

    /// Forgets all thresholds.
    void SetTimer(std::function<std::int64_t()> currentTimestamp, std::int64_t endTimestamp,
                  std::function<void()> timerEndedAction) override;
    /// Calls at once when no more than that is left already.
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
