#pragma once

#include <functional>

namespace framework {

/// Runs actions on the main thread. Can be called on any thread.
class IDispatcher {
public:
    virtual ~IDispatcher() = default;

    /// Once this is true, the main thread's queue accepts no more actions.
    virtual bool IsAppShuttingDown() const = 0;

    /// Runs the action on the main thread and waits until it has finished. An exception is reported there and
    /// doesn't reach the caller. Returns false if the app is shutting down and the action won't run. When
    /// called on the main thread, this is always a direct call of `action`, whose exceptions do reach the
    /// caller.
    virtual bool TryExecuteOnMainThread(std::function<void()> action) = 0;

    /// Adds the action to the main thread's queue, even when called on the main thread. Returns false if the
    /// app is shutting down and the action won't run. An accepted action always runs.
    virtual bool TryExecuteOnMainThreadAsync(std::function<void()> action) = 0;
};

}  // namespace framework
