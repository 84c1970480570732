#pragma once

#include <chrono>
#include <condition_variable>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>

#include "framework/core/ThreadRun.h"

namespace framework {

/// A thread that runs one piece of work at a time.
class ThreadPoolThread {
public:
    using Work = std::function<void(IThreadRun& run)>;

    ThreadPoolThread(int threadNumber, const ITimestampGenerator& timestampGenerator, bool storeStatusChange);
    /// Calls `Shutdown` and waits for the thread to end.
    ~ThreadPoolThread();

    /// Starts the next work. The previous work must have called `Finish`. Once started, the work runs even if
    /// the thread is shut down first. It must not throw.
    std::shared_ptr<IThreadRun> Start(std::string_view name, Work work);
    /// Marks the current work as finished. Returns false if the thread ends too, because it is no longer
    /// needed or because the thread or its work was shut down.
    bool Finish(bool isStillNeeded);
    /// Asks the thread and its work to end.
    void Shutdown();

    /// Whether the thread accepts no more work.
    bool IsShutdown() const;
    bool IsWaitingForNetwork() const;
    bool HasEnded() const;
    /// Waits for the thread to end. Returns false if it is still running at `limit`.
    bool WaitForEnd(std::chrono::steady_clock::time_point limit) const;

    ThreadPoolThreadInfo GetInfo() const;

private:
    void Run();
    /// Waits for work. Returns nothing when the thread should end.
    std::function<void()> TakeWork();

    const int _threadNumber;
    const std::shared_ptr<ThreadActivity> _activity;
    mutable std::mutex _sync;
    mutable std::condition_variable _changed;
    std::function<void()> _work;
    std::shared_ptr<ThreadRun> _run;
    std::string _currentActionName;
    bool _isShutdown = false;
    bool _hasEnded = false;
    std::thread _thread;
};

}  // namespace framework
