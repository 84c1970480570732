/*
 * Keeps one system thread in a loop: TakeWork waits until Start fills the single work slot, and
 * Run executes the work without holding the lock. The work itself reports its end through Finish.
 * The loop stops when the thread is shut down and the slot is empty. `_changed` announces new
 * work, shutdown and the end of the thread.
 */
#include "framework/core/ThreadPoolThread.h"

#include <pthread.h>

#include <utility>

#include "framework/core/Format.h"

namespace framework {

// `_thread` is declared last, so all other members are ready before Run starts to use them.
ThreadPoolThread::ThreadPoolThread(int threadNumber, const ITimestampGenerator& timestampGenerator,
                                   bool storeStatusChange)
    : _threadNumber(threadNumber),
      _activity(std::make_shared<ThreadActivity>(timestampGenerator, storeStatusChange)),
      _thread(&ThreadPoolThread::Run, this) {}

ThreadPoolThread::~ThreadPoolThread() {
    Shutdown();
    _thread.join();
}

std::shared_ptr<IThreadRun> ThreadPoolThread::Start(std::string_view name, Work work) {
    const std::lock_guard lock(_sync);
    _currentActionName = name.empty() ? "unnamed action" : name;
    _run = std::make_shared<ThreadRun>(_activity);
    // The work holds its own reference to its run, which stays valid when a later Start replaces
    // `_run`.
    _work = [run = _run, work = std::move(work)] { work(*run); };
    _changed.notify_all();
    return _run;
}

bool ThreadPoolThread::Finish(bool isStillNeeded) {
    const std::lock_guard lock(_sync);
    _currentActionName.insert(0, "(finished) ");
    // Needs no notification: the pool calls Finish on this very thread, which checks the flag when
    // it gets back to TakeWork.
    if (!isStillNeeded || _run->IsShutdown()) _isShutdown = true;
    return !_isShutdown;
}

void ThreadPoolThread::Shutdown() {
    std::shared_ptr<ThreadRun> run;
    {
        const std::lock_guard lock(_sync);
        _isShutdown = true;
        _changed.notify_all();
        run = _run;
    }
    // Requesting a stop executes the registered stop callbacks right here, so the lock must be
    // released first in case they use this thread object.
    if (run) run->Shutdown();
}

bool ThreadPoolThread::IsShutdown() const {
    const std::lock_guard lock(_sync);
    return _isShutdown;
}

bool ThreadPoolThread::IsWaitingForNetwork() const {
    const std::lock_guard lock(_sync);
    return _run && _run->IsWaitingForNetwork();
}

bool ThreadPoolThread::HasEnded() const {
    const std::lock_guard lock(_sync);
    return _hasEnded;
}

bool ThreadPoolThread::WaitForEnd(std::chrono::steady_clock::time_point limit) const {
    std::unique_lock lock(_sync);
    return _changed.wait_until(lock, limit, [this] { return _hasEnded; });
}

ThreadPoolThreadInfo ThreadPoolThread::GetInfo() const {
    ThreadPoolThreadInfo info;
    info.threadNumber = _threadNumber;
    info.threadName = SafeFormat("Vantorel Thread Pool thread #{0}", _threadNumber);
    // The activity has its own lock, so the status may come from a slightly earlier moment than
    // the fields below.
    _activity->Describe(info);
    const std::lock_guard lock(_sync);
    info.currentActionName = _currentActionName;
    info.isShutdown = _isShutdown;
    if (!_run) return info;
    info.lastDebugInfo = _run->LastDebugInfo();
    info.isWaitingForNetwork = _run->IsWaitingForNetwork();
    return info;
}

void ThreadPoolThread::Run() {
    // The system rejects names of more than 15 characters, such as the full name.
    pthread_setname_np(pthread_self(), SafeFormat("Pool #{0}", _threadNumber).c_str());

    // Each round destroys `work`, and with it the reference to the run, before waiting again.
    while (const std::function<void()> work = TakeWork()) {
        _activity->SetState(ThreadStatus::Running);
        work();
    }
    const std::lock_guard lock(_sync);
    _hasEnded = true;
    _changed.notify_all();
}

std::function<void()> ThreadPoolThread::TakeWork() {
    _activity->SetState(ThreadStatus::Waiting);
    std::unique_lock lock(_sync);
    _changed.wait(lock, [this] { return _work || _isShutdown; });
    // Empties the slot, so Start can fill it again while the previous function is still returning.
    // After a shutdown, work left in the slot still runs once, and the next round ends the loop.
    return std::exchange(_work, nullptr);
}

}  // namespace framework
