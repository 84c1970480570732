#include "framework/websockets/FrameQueue.h"

#include <exception>
#include <utility>

namespace framework {

void FrameQueue::Add(Work work, std::string_view name) {
    if (!Enqueue(std::move(work))) return;
    _backgroundWorker.TryExecuteOnBackgroundThread(
        [self = shared_from_this()](IDispatcher& dispatcher, IThreadRun&) { self->DoAll(dispatcher); }, name);
}

void FrameQueue::AddSmall(Work work) {
    if (Enqueue(std::move(work))) DoAll(_backgroundWorker.Dispatcher());
}

void FrameQueue::AddAction(MainThreadAction action) {
    {
        const std::lock_guard lock(_sync);
        if (_isRunning) return _work.push_back([action = std::move(action)] { return action; });
    }
    _backgroundWorker.Dispatcher().TryExecuteOnMainThreadAsync(std::move(action));
}

bool FrameQueue::Enqueue(Work work) {
    const std::lock_guard lock(_sync);
    _work.push_back(std::move(work));
    return !std::exchange(_isRunning, true);
}

void FrameQueue::DoAll(IDispatcher& dispatcher) {
    while (const Work work = TakeNext()) {
        try {
            // `work` holds the received data. Keep it until the action has run, so that the data still counts
            // as in use: the connection stops reading when too much of it piles up.
            dispatcher.TryExecuteOnMainThreadAsync([work, action = work()] {
                if (action) action();
            });
        } catch (...) {
            _logger->Exception(std::current_exception());
        }
    }
}

FrameQueue::Work FrameQueue::TakeNext() {
    const std::lock_guard lock(_sync);
    if (_work.empty()) {
        _isRunning = false;
        return nullptr;
    }
    Work next = std::move(_work.front());
    _work.pop_front();
    return next;
}

}  // namespace framework
