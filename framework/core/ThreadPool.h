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

/// Gives each piece of background work a thread of its own. There is no upper bound: much of the work lives
/// as long as the app. Idle threads are used again.
class ThreadPool final : public IThreadPoolInfo, public IMainThreadTicker, public WeakTarget {
public:
    ThreadPool(ILogger& logger, const ITimestampGenerator& timestampGenerator, bool storeStatusChange);
    /// Waits for all threads.
    ~ThreadPool();

    /// Null after `Shutdown`.
    std::shared_ptr<IThreadRun> ExecuteActionInBackground(IDispatcher& dispatcher, BackgroundAction action,
                                                          std::string_view name);
    /// Logs what background work has thrown.
    void Tick() override;

    /// Asks all work to end and starts no more.
    void Shutdown();
    /// After `Shutdown`: false when work is still running after this time.
    bool WaitForEnd(std::chrono::milliseconds limit) const;

    /// Whether any thread, idle ones included, still takes or does work; those who wait for the network count
    /// only if asked for. Once the answer was no, later threads are numbered from 1 and used only once.
    bool IsRunning(bool includeNetworkThreads);
    Threads GetThreadsInfo() const override;

private:
    /// Lets the next pool be the only one.
    void GiveUpPlace();
    ThreadPoolThread& TakeThread();
    void ReturnThread(ThreadPoolThread& thread);

    /// The pool of this process; null when there is none.
    static std::atomic<const ThreadPool*> _current;

    ILogger& _logger;
    const ITimestampGenerator& _timestampGenerator;
    const bool _storeStatusChange;
    ConcurrentQueue<std::exception_ptr> _unhandledExceptionsQueue;
    mutable std::mutex _sync;
    std::vector<std::unique_ptr<ThreadPoolThread>> _threads;
    /// The last returned is at the end and used first.
    std::vector<ThreadPoolThread*> _freeThreads;
    std::vector<ThreadPoolThread*> _threadsInUse;
    int _threadsCount = 0;
    bool _areThreadsCleared = false;
    bool _isShutdown = false;
};

}  // namespace framework
