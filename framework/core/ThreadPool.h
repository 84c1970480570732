#pragma once

#include <atomic>
#include <chrono>
#include <exception>
#include <memory>
#include <mutex>
#include <string_view>
#include <vector>

#include "framework/core/ConcurrentQueue.h"
#include "framework/core/IBackgroundWorker.h"
#include "framework/core/ILogger.h"
#include "framework/core/IMainThreadTicker.h"
#include "framework/core/IThreadPoolInfo.h"
#include "framework/core/ThreadPoolThread.h"
#include "framework/core/WeakTarget.h"

namespace framework {

/// Runs each piece of background work on a thread of its own, and reuses idle threads. The number of threads
/// isn't limited, because much of the work runs as long as the app.
class ThreadPool final : public IThreadPoolInfo, public IMainThreadTicker, public WeakTarget {
public:
    ThreadPool(ILogger& logger, const ITimestampGenerator& timestampGenerator, bool storeStatusChange);
    /// Calls `Shutdown` and waits for all threads to end.
    ~ThreadPool();

    /// Returns null after `Shutdown`.
    std::shared_ptr<IThreadRun> ExecuteActionInBackground(IDispatcher& dispatcher, BackgroundAction action,
                                                          std::string_view name);
    /// Logs the exceptions that background work has thrown.
    void Tick() override;

    /// Asks all running work to end, and accepts no more.
    void Shutdown();
    /// Waits for all threads to end; call `Shutdown` first. Returns false if work is still running after
    /// `limit`.
    bool WaitForEnd(std::chrono::milliseconds limit) const;

    /// Whether any thread, working or idle, hasn't been shut down. Threads that wait for the network count
    /// only with `includeNetworkThreads`. Once this has returned false, new threads are numbered from 1 again
    /// and aren't reused.
    bool IsRunning(bool includeNetworkThreads);
    Threads GetThreadsInfo() const override;

private:
    /// Allows another pool to be created without a warning.
    void StopBeingCurrent();
    ThreadPoolThread& TakeThread();
    void ReturnThread(ThreadPoolThread& thread);

    /// The pool that is in use in this process; null if there is none.
    static std::atomic<const ThreadPool*> _current;

    ILogger& _logger;
    const ITimestampGenerator& _timestampGenerator;
    const bool _storeStatusChange;
    ConcurrentQueue<std::exception_ptr> _unhandledExceptionsQueue;
    mutable std::mutex _sync;
    std::vector<std::unique_ptr<ThreadPoolThread>> _threads;
    /// The thread returned last is at the end, and is used first.
    std::vector<ThreadPoolThread*> _freeThreads;
    std::vector<ThreadPoolThread*> _threadsInUse;
    int _threadsCount = 0;
    bool _areThreadsCleared = false;
    bool _isShutdown = false;
};

}  // namespace framework
