/*
 * Wraps actions in routines that wait first and call them afterwards, and starts these on this
 * component. The schedule methods reject an empty action up front, since calling it later would
 * throw. They return an empty handle when they start no routine; otherwise the handle can be
 * passed to `Stop`.
 */
#include "framework/core/CoroutineRunner.h"

#include <utility>

#include "framework/core/CallAfter.h"

namespace framework {
namespace {

// The parameters here and in `CallRepeatedly` are taken by value: the routine outlives the call
// that creates it, so references could dangle.
engine::Routine CallAtTimestamp(std::function<void()> action, std::int64_t timestamp,
                                std::function<std::int64_t()> timestampProvider) {
    // Waits before the first check, so even a timestamp in the past takes one second. The time is
    // then polled once a second; without a provider, the action runs after the first wait.
    do {
        co_await engine::RealSeconds(1);
    } while (timestampProvider && timestampProvider() < timestamp);
    action();
}

engine::Routine CallRepeatedly(engine::Ref<engine::Node> target, std::function<void()> action,
                               float stepSeconds) {
    // Ends for good when the target is gone or inactive at this check; activating the target later
    // doesn't resume the calls.
    while (target && target->IsActiveSelf()) {
        co_await engine::Seconds(stepSeconds);
        action();
    }
}

}  // namespace

engine::RoutineHandle CoroutineRunner::Run(engine::Routine routine,
                                           const engine::Ref<engine::Component>& owner) {
    return owner ? owner->StartRoutine(std::move(routine)) : engine::RoutineHandle();
}

engine::RoutineHandle CoroutineRunner::Run(engine::Routine routine) {
    return StartRoutine(std::move(routine));
}

bool CoroutineRunner::Stop(engine::RoutineHandle& routine) {
    return StopRoutine(routine);
}

engine::RoutineHandle CoroutineRunner::ScheduleWithFrames(int framesDelay, std::function<void()> action) {
    if (!action) return {};
    if (framesDelay > 0) return Run(CallAfter(engine::Frames(framesDelay), std::move(action)));
    // With no frames to wait, the action runs before this method returns, so an empty handle
    // doesn't mean that it wasn't called.
    if (IsActiveAndEnabled()) action();
    return {};
}

engine::RoutineHandle CoroutineRunner::ScheduleWithTimestamp(
    std::function<void()> action, std::int64_t timestamp, std::function<std::int64_t()> timestampProvider) {
    if (!action) return {};
    return Run(CallAtTimestamp(std::move(action), timestamp, std::move(timestampProvider)));
}

engine::RoutineHandle CoroutineRunner::ScheduleWithSeconds(std::function<void()> action, float timeSeconds) {
    if (!action || timeSeconds == 0) return {};
    return Run(CallAfter(engine::Seconds(timeSeconds), std::move(action)));
}

engine::RoutineHandle CoroutineRunner::ScheduleWithSecondsRealtime(std::function<void()> action,
                                                                   float timeSeconds) {
    if (!action || timeSeconds == 0) return {};
    return Run(CallAfter(engine::RealSeconds(timeSeconds), std::move(action)));
}

engine::RoutineHandle CoroutineRunner::Repeat(const engine::Ref<engine::Node>& target,
                                              std::function<void()> action, float stepSeconds) {
    if (!action || !target) return {};
    return Run(CallRepeatedly(target, std::move(action), stepSeconds));
}

}  // namespace framework
