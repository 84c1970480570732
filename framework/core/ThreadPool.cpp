/*
 * Hands each piece of work to an idle or new thread. A wrapper around the work queues what it
 * throws for Tick, destroys the action and then gives the thread back, which makes it free again
 * or lets it end. `_threads` owns the thread objects, while the lists of free and used threads
 * only point into it.
 */
#include "framework/core/ThreadPool.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace framework {

std::atomic<const ThreadPool*> ThreadPool::_current{nullptr};

ThreadPool::ThreadPool(ILogger& logger, const ITimestampGenerator& timestampGenerator, bool storeStatusChange)
    : _logger(logger), _timestampGenerator(timestampGenerator), _storeStatusChange(storeStatusChange) {
    // The newest pool becomes the current one, even if another is still registered.
    if (_current.exchange(this))
        _logger.Warning("one or more thread pools already exists, do you really need it?");
}

ThreadPool::~ThreadPool() {
    Shutdown();
    // Destroying a thread joins it, and work that is still ending calls ReturnThread. The threads
    // must go here, while the lists that it uses still exist.
    _threads.clear();
}

std::shared_ptr<IThreadRun> ThreadPool::ExecuteActionInBackground(IDispatcher& dispatcher,
                                                                  BackgroundAction action,
                                                                  std::string_view name) {
    if (!action) throw std::invalid_argument("the argument is missing: action");
    const std::lock_guard lock(_sync);
    if (_isShutdown) return nullptr;
    // The lock is held from the shutdown check until the work has started. Shutdown therefore
    // either finds this thread with its work, or comes first and makes this call return null.
    ThreadPoolThread& thread = TakeThread();
    return thread.Start(name,
                        [this, &dispatcher, &thread, action = std::move(action)](IThreadRun& run) mutable {
                            try {
                                action(dispatcher, run);
                            } catch (...) {
                                // An exception that left the thread's function would end the
                                // process, so it is kept until Tick logs it.
                                _unhandledExceptionsQueue.Enqueue(std::current_exception());
                            }
                            // Destroy everything that belongs to the work before the thread counts as free.
                            action = nullptr;
                            ReturnThread(thread);
                        });
}

void ThreadPool::Tick() {
    std::exception_ptr failure;
    while (_unhandledExceptionsQueue.TryDequeue(failure))
        _logger.Exception(failure, {"Exception in background thread"});
}

void ThreadPool::Shutdown() {
    {
        const std::lock_guard lock(_sync);
        _isShutdown = true;
    }
    StopBeingCurrent();
    // Don't hold the lock here: shutting down a thread may run callbacks of its work, which may use this
    // pool. The list of threads no longer changes, so it can be read without the lock.
    for (const auto& thread : _threads) thread->Shutdown();
}

bool ThreadPool::WaitForEnd(std::chrono::milliseconds limit) const {
    // All threads share one end time, so the whole call keeps to the limit however many threads
    // there are. The list is read without the lock, which relies on Shutdown having stopped
    // additions.
    const auto end = std::chrono::steady_clock::now() + limit;
    return std::all_of(_threads.begin(), _threads.end(),
                       [end](const auto& thread) { return thread->WaitForEnd(end); });
}

bool ThreadPool::IsRunning(bool includeNetworkThreads) {
    const std::lock_guard lock(_sync);
    const auto isRunning = [&](const ThreadPoolThread* thread) {
        return !thread->IsShutdown() && (includeNetworkThreads || !thread->IsWaitingForNetwork());
    };
    if (std::any_of(_threadsInUse.begin(), _threadsInUse.end(), isRunning)) return true;
    if (std::any_of(_freeThreads.begin(), _freeThreads.end(), isRunning)) return true;
    // Only the pointers are dropped. The thread objects stay in `_threads`, so work that is still
    // winding down can call ReturnThread with a valid thread.
    _freeThreads.clear();
    _threadsInUse.clear();
    _threadsCount = 0;
    _areThreadsCleared = true;
    StopBeingCurrent();
    return false;
}

IThreadPoolInfo::Threads ThreadPool::GetThreadsInfo() const {
    const std::lock_guard lock(_sync);
    Threads threads;
    // Reads the list backwards, so the thread that will be used next comes first.
    std::transform(_freeThreads.rbegin(), _freeThreads.rend(), std::back_inserter(threads.free),
                   [](const ThreadPoolThread* thread) { return thread->GetInfo(); });
    std::transform(_threadsInUse.begin(), _threadsInUse.end(), std::back_inserter(threads.inUse),
                   [](const ThreadPoolThread* thread) { return thread->GetInfo(); });
    return threads;
}

void ThreadPool::StopBeingCurrent() {
    // Clears the pointer only if it still refers to this pool; a newer pool that has replaced it
    // stays registered.
    const ThreadPool* current = this;
    _current.compare_exchange_strong(current, nullptr);
}

ThreadPoolThread& ThreadPool::TakeThread() {
    if (_freeThreads.empty()) {
        // Threads that have ended are removed only when a new one is needed. None of them is in
        // the other lists, because ReturnThread takes a thread out before Finish lets it end.
        std::erase_if(_threads, [](const auto& thread) { return thread->HasEnded(); });
        _threads.push_back(
            std::make_unique<ThreadPoolThread>(_threadsCount + 1, _timestampGenerator, _storeStatusChange));
        ++_threadsCount;
        _freeThreads.push_back(_threads.back().get());
    }
    ThreadPoolThread* thread = _freeThreads.back();
    _freeThreads.pop_back();
    _threadsInUse.push_back(thread);
    return *thread;
}

void ThreadPool::ReturnThread(ThreadPoolThread& thread) {
    const std::lock_guard lock(_sync);
    std::erase(_threadsInUse, &thread);
    // Finish may refuse even a thread that the pool wants to keep, namely when its work was shut
    // down. Such a thread ends instead of becoming free.
    if (thread.Finish(!_areThreadsCleared && !_isShutdown)) _freeThreads.push_back(&thread);
}

}  // namespace framework
