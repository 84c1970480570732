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

/// Brings work in order through the background to the main thread: one piece after another is done there, and
/// what each answers happens here in the same order.
class FrameQueue : public std::enable_shared_from_this<FrameQueue> {
public:
    using MainThreadAction = std::function<void()>;
    using Work = std::function<MainThreadAction()>;

    FrameQueue(IBackgroundWorker& backgroundWorker, std::shared_ptr<ILogger> logger)
        : _backgroundWorker(backgroundWorker), _logger(std::move(logger)) {}

    /// `name` is for the thread. Once the app shuts down nothing happens any more.
    void Add(Work work, std::string_view name);
    /// For work that takes less time than to wake a thread for it: done at once by the caller, who must not
    /// be the main thread, unless other work is ahead of it.
    void AddSmall(Work work);
    /// Happens after everything that was added before.
    void AddAction(MainThreadAction action);

private:
    /// True when nobody is at work, so that the caller has to see to it.
    bool Enqueue(Work work);
    void DoAll(IDispatcher& dispatcher);
    /// Nothing when all is done.
    Work TakeNext();

    IBackgroundWorker& _backgroundWorker;
    const std::shared_ptr<ILogger> _logger;
    std::mutex _sync;
    std::deque<Work> _work;
    bool _isRunning = false;
};

}  // namespace framework
