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

/// The main thread's inbox. The thread that makes it counts as the main thread.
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

    /// Runs everything in the queue, also what is added meanwhile. A failure ends this; the rest stays for
    /// the next time.
    void Tick() override;
    /// Takes no more work and does what is left.
    void OnAppQuit();

private:
    /// Nothing when the queue is empty.
    std::function<void()> TakeNext();

    const std::thread::id _mainThreadId;
    std::mutex _sync;
    std::deque<std::function<void()>> _actionsQueue;
    /// Spares the main thread, which looks in every frame, a lock that the others may hold just then.
    std::atomic<bool> _hasActions{false};
    /// Set under the lock, so that what was taken is sure to be run.
    std::atomic<bool> _isAppShuttingDown{false};
};

}  // namespace framework
