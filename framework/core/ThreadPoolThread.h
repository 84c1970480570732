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

/// A thread that is the home of one piece of work at a time.
class ThreadPoolThread {
public:
    using Work = std::function<void(IThreadRun& run)>;

    ThreadPoolThread(int threadNumber, const ITimestampGenerator& timestampGenerator, bool storeStatusChange);
    /// Waits for the thread's end.
    ~ThreadPoolThread();

    /// For a thread whose last work is done, or calls this itself as its last act. What is started is run,
    /// even if a shutdown comes first. The work must not throw.
    std::shared_ptr<IThreadRun> Start(std::string_view name, Work work);
    /// Notes that the current work is over. False when the thread ends with it: when it is no longer needed,
    /// or when the work or the thread was shut down.
    bool Finish(bool isStillNeeded);
    /// Asks the work and the thread to end.
    void Shutdown();

    /// Whether it will take no more work.
    bool IsShutdown() const;
    bool IsWaitingForNetwork() const;
    bool HasEnded() const;
    /// False when it is still running at that time.
    bool WaitForEnd(std::chrono::steady_clock::time_point limit) const;

    ThreadPoolThreadInfo GetInfo() const;

private:
    void Run();
    /// Nothing when the thread shall end.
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
