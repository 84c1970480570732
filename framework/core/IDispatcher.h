#pragma once

#include <functional>

namespace framework {

/// Brings work to the main thread, from any thread.
class IDispatcher {
public:
    virtual ~IDispatcher() = default;

    /// From then on no new work is taken.
    virtual bool IsAppShuttingDown() const = 0;

    /// Returns when the action has run, also when it failed: the failure shows on the main thread. On the
    /// main thread it runs inside the call. False when the app shuts down and the action will not run.
    virtual bool TryExecuteOnMainThread(std::function<void()> action) = 0;

    /// Queues the action for the next time the queue is emptied, also on the main thread. False when the app
    /// shuts down and the action will not run; one that was taken runs, whatever happens.
    virtual bool TryExecuteOnMainThreadAsync(std::function<void()> action) = 0;
};

}  // namespace framework
