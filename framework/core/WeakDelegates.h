#pragma once

#include <atomic>
#include <cstddef>
#include <exception>
#include <memory>

#include "framework/core/WeakDelegate.h"

namespace framework {

/// The handlers of one weak event, whatever its argument. Takes only the memory of a pointer until the first
/// handler is added.
class WeakDelegates {
public:
    WeakDelegates() = default;
    ~WeakDelegates();
    WeakDelegates(const WeakDelegates&) = delete;
    WeakDelegates& operator=(const WeakDelegates&) = delete;

    bool Add(const WeakDelegate& handler);
    void Remove(const WeakDelegate& handler);
    std::size_t Count() const;

    using FailureHandler = void (*)(const std::exception_ptr& failure);
    /// Calls all handlers. Without `onFailure`, the first exception skips the remaining ones and reaches the
    /// caller.
    void Call(const void* arg, FailureHandler onFailure = nullptr) const;

private:
    struct State;
    struct RunningCall;

    State& GetOrCreateState();

    /// Created for the first handler.
    std::atomic<State*> _state{nullptr};
};

}  // namespace framework
