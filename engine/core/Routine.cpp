/*
 * Runs coroutines step by step, once a frame. Start or Step resumes a routine until it reaches a
 * wait, which BeginWait records in the shared Progress together with the coroutine to resume. A
 * nested routine uses the Progress of the one that awaits it, so Step deals only with the
 * innermost wait. Stopped and finished entries leave the list once `_depth` is back at 0.
 */
#include "engine/core/Routine.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/core/Component.h"
#include "engine/core/Log.h"

namespace engine {

void Routine::BeginWait(Progress& progress, Wait& wait, std::coroutine_handle<> resume) {
    progress.next = resume;
    progress.wait = &wait;
    progress.waitingSince = progress.clock->Frame();
}

std::coroutine_handle<> Routine::NestedWait::await_suspend(Handle handle) {
    promise_type& nested = routine._handle.promise();
    // Lets a wait inside the nested routine put its own handle into the outer entry, so the next
    // step resumes there directly.
    nested.progress = handle.promise().progress;
    nested.awaiting = handle;
    return routine._handle;
}

// Passes the nested routine's exception on to the awaiting one, which can catch it. The handle is
// null if an empty routine was awaited.
void Routine::NestedWait::await_resume() const {
    if (routine._handle && routine._handle.promise().failure)
        std::rethrow_exception(routine._handle.promise().failure);
}

std::coroutine_handle<> Routine::FinalWait::await_suspend(Handle handle) const noexcept {
    const std::coroutine_handle<> awaiting = handle.promise().awaiting;
    // The outermost routine has no awaiter, so control returns to Resume, which still finds the
    // suspended frame and its failure.
    return awaiting ? awaiting : std::noop_coroutine();
}

void Frames::Begin(const Clock& clock) {
    // Frames(3) begun in frame 10 ends at 13: it waits in 11 and 12 and resumes in 13.
    _end = clock.Frame() + _count;
}
bool Frames::KeepWaiting(const Clock& clock) const {
    return clock.Frame() < _end;
}

void Seconds::Begin(const Clock& clock) {
    _end = clock.Time() + _seconds;
}
bool Seconds::KeepWaiting(const Clock& clock) const {
    return clock.Time() < _end;
}

void RealSeconds::Begin(const Clock& clock) {
    _end = clock.RealTime() + _seconds;
}
bool RealSeconds::KeepWaiting(const Clock& clock) const {
    return clock.RealTime() < _end;
}

struct Routines::Running {
    std::uint64_t id;
    Ref<Component> owner;
    Routine routine;
    Routine::Progress progress;
    bool isInStep = false;
    bool isStopped = false;
};

Routines::Routines(const Clock& clock) : _clock(clock) {}
Routines::~Routines() = default;

RoutineHandle Routines::Start(Routine routine, Component& owner) {
    if (!routine._handle) return {};
    auto& running =
        *_running.emplace_back(std::make_unique<Running>(Running{++_lastId, &owner, std::move(routine), {}}));
    // Copied now because Resume can finish the routine and free its entry.
    const RoutineHandle handle{running.id};
    owner._hasRoutines = true;
    running.progress.clock = &_clock;
    running.progress.next = running.routine._handle;
    // Must be set before the first resume, because a wait dereferences it. The entry is on the
    // heap, so the pointer survives growth of `_running`.
    running.routine._handle.promise().progress = &running.progress;
    Resume(running);
    return handle;
}

void Routines::Stop(RoutineHandle handle) {
    const auto found = std::ranges::find(_running, handle.id, [](const auto& r) { return r->id; });
    if (found == _running.end() || (*found)->isStopped) return;
    Running& running = **found;
    running.isStopped = true;
    // The coroutine or its condition is still on the call stack; Resume or Step destroys the
    // routine after that has returned.
    if (running.isInStep) return;
    // Keeps all entries in `_running` during this call: destroying the routine's locals may run game code
    // that stops or starts other routines.
    ++_depth;
    { const Routine unwound = std::move(running.routine); }
    --_depth;
    RemoveFinished();
}

void Routines::StopAll(Component& owner) {
    owner._hasRoutines = false;
    std::vector<RoutineHandle> owned;
    // IsSameAs also matches once the owner's life has ended, whereas == would treat two empty Refs
    // as equal. Ids are collected first because Stop can erase entries.
    for (const auto& running : _running)
        if (running->owner.IsSameAs(Ref<Component>(&owner))) owned.push_back({running->id});
    for (const RoutineHandle handle : owned) Stop(handle);
}

void Routines::Step() {
    ++_depth;
    for (std::size_t i = 0; i < _running.size(); ++i) {
        Running& running = *_running[i];
        // A wait begun in this frame is left for the next, even Frames(0).
        if (running.isStopped || running.isInStep || running.progress.waitingSince >= _clock.Frame())
            continue;
        bool isWaiting = false;
        // A condition may stop its own routine, which must not be destroyed before the condition has
        // returned.
        running.isInStep = true;
        try {
            isWaiting = running.progress.wait->KeepWaiting(_clock);
        } catch (...) {
            log::Exception(std::current_exception(), "Condition of a routine", running.owner.Get());
            running.isStopped = true;
        }
        running.isInStep = false;
        if (running.isStopped) {
            const Routine unwound = std::move(running.routine);
        } else if (!isWaiting) {
            Resume(running);
        }
    }
    --_depth;
    RemoveFinished();
}

bool Routines::IsRunning(RoutineHandle handle) const {
    return std::ranges::any_of(_running,
                               [handle](const auto& r) { return r->id == handle.id && !r->isStopped; });
}

void Routines::Resume(Running& running) {
    ++_depth;
    running.isInStep = true;
    running.progress.next.resume();
    running.isInStep = false;

    const Routine::Handle handle = running.routine._handle;
    if (handle.done() && handle.promise().failure)
        log::Exception(handle.promise().failure, "Step of a routine", running.owner.Get());
    if (handle.done() || running.isStopped) {
        running.isStopped = true;
        const Routine unwound = std::move(running.routine);
    }
    --_depth;
    RemoveFinished();
}

void Routines::RemoveFinished() {
    if (_depth > 0) return;
    std::erase_if(_running, [](const auto& r) { return r->isStopped; });
}

}  // namespace engine
