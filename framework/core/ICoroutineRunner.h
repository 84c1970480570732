#pragma once

#include <cstdint>
#include <functional>

#include "engine/core/Component.h"
#include "engine/core/Node.h"
#include "framework/core/ICustomService.h"

namespace framework {

/// Runs work in steps and calls later, on the main thread. Answers no handle where nothing was started, such
/// as for a missing action.
class ICoroutineRunner : public ICustomService {
public:
    /// The routine ends when its owner is destroyed or deactivated; without an owner it lives as long as the
    /// app.
    virtual engine::RoutineHandle Run(engine::Routine routine,
                                      const engine::Ref<engine::Component>& owner) = 0;
    virtual engine::RoutineHandle Run(engine::Routine routine) = 0;
    /// Cancels a routine or a call. Clears the handle; false when there was none.
    virtual bool Stop(engine::RoutineHandle& routine) = 0;

    /// With a delay of 0 or less the action runs inside this call.
    virtual engine::RoutineHandle ScheduleWithFrames(int framesDelay, std::function<void()> action) = 0;
    /// Asks the provider once a second, from a second on, whether the time has come.
    virtual engine::RoutineHandle ScheduleWithTimestamp(std::function<void()> action, std::int64_t timestamp,
                                                        std::function<std::int64_t()> timestampProvider) = 0;
    /// Game time. A delay of 0 schedules nothing.
    virtual engine::RoutineHandle ScheduleWithSeconds(std::function<void()> action, float timeSeconds) = 0;
    virtual engine::RoutineHandle ScheduleWithSecondsRealtime(std::function<void()> action,
                                                              float timeSeconds) = 0;
    /// Calls after every step of game time as long as the target's own switch is on: it is looked at when a
    /// step begins.
    virtual engine::RoutineHandle Repeat(const engine::Ref<engine::Node>& target,
                                         std::function<void()> action, float stepSeconds) = 0;
};

}  // namespace framework
