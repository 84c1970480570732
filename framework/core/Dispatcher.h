#pragma once

#include <atomic>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

#include "framework/core/IApplicationController.h"
#include "framework/core/IDispatcher.h"
#include "framework/core/IMainThreadChecker.h"
#include "framework/core/IMainThreadTicker.h"
#include "framework/core/WeakTarget.h"

namespace framework {

/// The queue of actions for the main thread. The thread that creates the dispatcher counts as the main
/// thread.
class Dispatcher final : public IDispatcher,
                         public IMainThreadTicker,
                         public IMainThreadChecker,
                         public WeakTarget {
public:
    explicit Dispatcher(IApplicationController& applicationController);

    bool IsAppShuttingDown() const override { return _isAppShuttingDown; }
    bool TryExecuteOnMainThread(std::function<void()> action) override;
    bool TryExecuteOnMainThreadAsync(std::function<void()> action) override;
    bool AmIOnTheMainThread() const override { return std::this_thread::get_id() == _mainThreadId; }

    /// Runs all queued actions, including those added meanwhile. If one throws, the rest stay in the queue
    /// for the next call.
    void Tick() override;
    /// Accepts no more actions and runs the remaining ones.
    void OnAppQuit();

private:
    /// Returns nothing if the queue is empty.
    std::function<void()> TakeNext();

    const std::thread::id _mainThreadId;
    std::mutex _sync;
    std::deque<std::function<void()>> _actionsQueue;
    /// Whether there may be actions in the queue. The main thread checks this in every frame, and needs the
    /// lock only if it is true.
    std::atomic<bool> _hasActions{false};
    /// Set under the lock, so that every accepted action is sure to run.
    std::atomic<bool> _isAppShuttingDown{false};
};

}  // namespace framework
