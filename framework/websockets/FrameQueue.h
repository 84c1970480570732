#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>

#include "framework/core/IBackgroundWorker.h"
#include "framework/core/ILogger.h"

namespace framework {

/// Does pieces of work one after another in the background. Each returns an action, and these actions run on
/// the main thread in the same order.
class FrameQueue : public std::enable_shared_from_this<FrameQueue> {
public:
    using MainThreadAction = std::function<void()>;
    using Work = std::function<MainThreadAction()>;

    FrameQueue(IBackgroundWorker& backgroundWorker, std::shared_ptr<ILogger> logger)
        : _backgroundWorker(backgroundWorker), _logger(std::move(logger)) {}

    /// If a thread has to be started for the work, it appears in the log as `name`. If the app is shutting
    /// down, the work may be dropped.
    void Add(Work work, std::string_view name);
    /// For work that takes less time than waking a thread: runs it at once on the calling thread, unless
    /// other work is ahead of it. Don't call this on the main thread.
    void AddSmall(Work work);
    /// Runs the action on the main thread, after everything that was added before it.
    void AddAction(MainThreadAction action);

private:
    /// Returns true if no thread is processing the queue, so that the caller has to do it.
    bool Enqueue(Work work);
    void DoAll(IDispatcher& dispatcher);
    /// Returns nothing if the queue is empty.
    Work TakeNext();

    IBackgroundWorker& _backgroundWorker;
    const std::shared_ptr<ILogger> _logger;
    std::mutex _sync;
    std::deque<Work> _work;
    bool _isRunning = false;
};

}  // namespace framework
