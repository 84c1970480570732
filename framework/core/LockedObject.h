#pragma once

#include <mutex>
#include <utility>

namespace framework {

/// A value that several threads share and reach only through callbacks that run under its lock. The lock is
/// re-entrant: a callback may use the same object again.
template <class TObj>
class LockedObject {
public:
    LockedObject() = default;
    explicit LockedObject(TObj object) : _obj(std::move(object)) {}

    template <class Action>
    void Invoke(Action&& action) {
        const std::lock_guard lock(_lockObject);
        std::forward<Action>(action)(_obj);
    }

    /// Answers what `func` answers, by value: nothing guarded leaves the lock by reference.
    template <class Func>
    auto Get(Func&& func) const {
        const std::lock_guard lock(_lockObject);
        return std::forward<Func>(func)(_obj);
    }

    template <class Func>
    auto Get(Func&& func) {
        const std::lock_guard lock(_lockObject);
        return std::forward<Func>(func)(_obj);
    }

private:
    mutable std::recursive_mutex _lockObject;
    TObj _obj{};
};

}  // namespace framework
