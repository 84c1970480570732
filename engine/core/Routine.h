#pragma once

#include <concepts>
#include <coroutine>
#include <cstdint>
#include <exception>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace engine {

class Clock;
class Component;

/// A condition that keeps a routine waiting. It is checked once a frame, from the frame after the wait began.
class Wait {
public:
    virtual ~Wait() = default;
    virtual bool KeepWaiting(const Clock& clock) = 0;
};

/// A coroutine that runs in steps on the main thread. Its return type is Routine, and it waits with
///
///     co_await NextFrame();            co_await Frames(3);
///     co_await Seconds(0.5f);          co_await RealSeconds(1);
///     co_await Until([&] { ... });     co_await OtherRoutine(...);
///
/// or with `co_await` and any other object that has a bool function `KeepWaiting`, with or without the clock
/// as a parameter, and optionally `Begin(clock)`. Take parameters by value, and never write a routine as a
/// lambda with captures: after the first step, references may dangle and the captures may no longer exist.
class [[nodiscard]] Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    Routine(Routine&& other) noexcept : _handle(std::exchange(other._handle, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(_handle, other._handle);
        return *this;
    }
    ~Routine() {
        if (_handle) _handle.destroy();
    }

private:
    friend class Routines;
    explicit Routine(Handle handle) : _handle(handle) {}

    /// The state that a routine shares with the routines it awaits.
    struct Progress {
        std::coroutine_handle<> next;
        Wait* wait = nullptr;
        int waitingSince = 0;
        const Clock* clock = nullptr;
    };

    static void BeginWait(Progress& progress, Wait& wait, std::coroutine_handle<> resume);

    /// The condition that a routine awaits, stored in the coroutine's frame.
    template <class Condition>
    struct ConditionWait final : Wait {
        explicit ConditionWait(Condition c) : condition(std::move(c)) {}
        bool KeepWaiting(const Clock& clock) override {
            if constexpr (requires { condition.KeepWaiting(clock); }) {
                return condition.KeepWaiting(clock);
            } else {
                return condition.KeepWaiting();
            }
        }
        bool await_ready() const noexcept { return false; }
        void await_suspend(Handle handle);
        void await_resume() const noexcept {}
        Condition condition;
    };

    struct NestedWait;

    struct FinalWait {
        bool await_ready() const noexcept { return false; }
        std::coroutine_handle<> await_suspend(Handle handle) const noexcept;
        void await_resume() const noexcept {}
    };

    Handle _handle;
};

struct Routine::NestedWait {
    explicit NestedWait(Routine r) : routine(std::move(r)) {}
    bool await_ready() const noexcept { return !routine._handle; }
    std::coroutine_handle<> await_suspend(Handle handle);
    void await_resume() const;
    Routine routine;
};

struct Routine::promise_type {
    Progress* progress = nullptr;
    std::coroutine_handle<> awaiting;
    std::exception_ptr failure;

    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() const noexcept { return {}; }
    FinalWait final_suspend() const noexcept { return {}; }
    void return_void() const noexcept {}
    void unhandled_exception() { failure = std::current_exception(); }

    NestedWait await_transform(Routine routine) { return NestedWait(std::move(routine)); }
    template <class Condition>
    ConditionWait<Condition> await_transform(Condition condition) {
        return ConditionWait<Condition>(std::move(condition));
    }
};

template <class Condition>
void Routine::ConditionWait<Condition>::await_suspend(Handle handle) {
    Progress& progress = *handle.promise().progress;
    if constexpr (requires { condition.Begin(*progress.clock); }) condition.Begin(*progress.clock);
    BeginWait(progress, *this, handle);
}

struct NextFrame {
    bool KeepWaiting() const { return false; }
};

/// Waits for `count` frames, at least one.
class Frames {
public:
    explicit Frames(int count) : _count(count) {}
    void Begin(const Clock& clock);
    bool KeepWaiting(const Clock& clock) const;

private:
    int _count;
    int _end = 0;
};

/// Waits for this much game time, which stops at time scale 0.
class Seconds {
public:
    explicit Seconds(float seconds) : _seconds(seconds) {}
    void Begin(const Clock& clock);
    bool KeepWaiting(const Clock& clock) const;

private:
    float _seconds;
    double _end = 0;
};

class RealSeconds {
public:
    explicit RealSeconds(float seconds) : _seconds(seconds) {}
    void Begin(const Clock& clock);
    bool KeepWaiting(const Clock& clock) const;

private:
    float _seconds;
    double _end = 0;
};

/// Waits until the condition is true, but at least until the next frame.
class Until {
public:
    explicit Until(std::function<bool()> condition) : _condition(std::move(condition)) {}
    bool KeepWaiting() const { return !_condition(); }

private:
    std::function<bool()> _condition;
};

/// Identifies a started routine; an id of 0 means none. Stopping a routine that has already finished does
/// nothing.
struct RoutineHandle {
    std::uint64_t id = 0;
    explicit operator bool() const { return id != 0; }
    bool operator==(const RoutineHandle&) const = default;
};

/// Steps all running routines once a frame, in the order in which they were started.
class Routines {
public:
    explicit Routines(const Clock& clock);
    ~Routines();

    /// Starts a routine and runs its first step immediately. The owner's node must be active.
    RoutineHandle Start(Routine routine, Component& owner);
    /// Stops the routine. Its local variables are destroyed before `Stop` returns or, if `Stop` is called
    /// from within the routine, at the end of the routine's current step.
    void Stop(RoutineHandle handle);
    void StopAll(Component& owner);
    void Step();
    bool IsRunning(RoutineHandle handle) const;

private:
    struct Running;

    void Resume(Running& running);
    void RemoveFinished();

    const Clock& _clock;
    std::vector<std::unique_ptr<Running>> _running;
    std::uint64_t _lastId = 0;
    int _depth = 0;
};

}  // namespace engine
