#pragma once

#include <cstdint>
#include <functional>

#include "engine/core/Component.h"
#include "engine/core/Node.h"
#include "framework/core/ICustomService.h"

namespace framework {

/// Runs routines and delayed calls on the main thread. The returned handle is empty if no routine was
/// started, for example because the action is missing.
class ICoroutineRunner : public ICustomService {
public:
    /// The routine ends when its owner is destroyed or the owner's node is deactivated. Use the overload
    /// without an owner for routines that may run as long as the app.
    virtual engine::RoutineHandle Run(engine::Routine routine,
                                      const engine::Ref<engine::Component>& owner) = 0;
    virtual engine::RoutineHandle Run(engine::Routine routine) = 0;
    /// Cancels a routine or a delayed call and clears the handle. Returns false if the handle was empty.
    virtual bool Stop(engine::RoutineHandle& routine) = 0;

    /// With a delay of 0 or less, calls `action` before returning.
    virtual engine::RoutineHandle ScheduleWithFrames(int framesDelay, std::function<void()> action) = 0;
    /// Calls `action` when the time from the provider has reached `timestamp`. Checks this once a second,
    /// starting after one second.
    virtual engine::RoutineHandle ScheduleWithTimestamp(std::function<void()> action, std::int64_t timestamp,
                                                        std::function<std::int64_t()> timestampProvider) = 0;
    /// Waits in game time. A delay of 0 schedules nothing.
    virtual engine::RoutineHandle ScheduleWithSeconds(std::function<void()> action, float timeSeconds) = 0;
    virtual engine::RoutineHandle ScheduleWithSecondsRealtime(std::function<void()> action,
                                                              float timeSeconds) = 0;
    /// Calls `action` every `stepSeconds` of game time, until the target's own active flag is off or the
    /// target is destroyed. This is checked only at the start of each step.
    virtual engine::RoutineHandle Repeat(const engine::Ref<engine::Node>& target,
                                         std::function<void()> action, float stepSeconds) = 0;
};

}  // namespace framework
