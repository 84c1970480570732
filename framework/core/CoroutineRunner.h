/*
 * An engine component that starts and stops routines and offers ready-made ones for delayed, timed
 * and repeated actions.
 */
#pragma once

#include "framework/core/ICoroutineRunner.h"

namespace framework {

class CoroutineRunner final : public engine::Component, public ICoroutineRunner {
public:
    // Starts the routine on `owner` instead of this component. If `owner` is empty, nothing starts
    // and the handle is empty.
    engine::RoutineHandle Run(engine::Routine routine, const engine::Ref<engine::Component>& owner) override;
    engine::RoutineHandle Run(engine::Routine routine) override;
    bool Stop(engine::RoutineHandle& routine) override;

    engine::RoutineHandle ScheduleWithFrames(int framesDelay, std::function<void()> action) override;
    // `timestamp` must be in the unit that `timestampProvider` returns, as the two are compared
    // directly.
    engine::RoutineHandle ScheduleWithTimestamp(std::function<void()> action, std::int64_t timestamp,
                                                std::function<std::int64_t()> timestampProvider) override;
    engine::RoutineHandle ScheduleWithSeconds(std::function<void()> action, float timeSeconds) override;
    engine::RoutineHandle ScheduleWithSecondsRealtime(std::function<void()> action,
                                                      float timeSeconds) override;
    // The first call comes after one step, not at once.
    engine::RoutineHandle Repeat(const engine::Ref<engine::Node>& target, std::function<void()> action,
                                 float stepSeconds) override;
};

}  // namespace framework
