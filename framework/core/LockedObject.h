#pragma once

#include <mutex>
#include <utility>

namespace framework {

/// A value that several threads share. It can be accessed only through callbacks, which run under its lock.
/// The lock is re-entrant: a callback may use the same object again.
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

    /// Returns the result of `func` by value, so that no reference to the protected object leaves the lock.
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
