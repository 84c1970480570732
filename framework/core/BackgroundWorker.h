#pragma once

#include <memory>

#include "framework/core/IBackgroundWorker.h"
#include "framework/core/ILogger.h"

namespace framework {

class ThreadPool;

/// Runs actions on the thread pool and logs the name of each.
class BackgroundWorker final : public IBackgroundWorker {
public:
    BackgroundWorker(ThreadPool& threadPool, IDispatcher& dispatcher, ILogger& logger);

    IDispatcher& Dispatcher() const override { return _dispatcher; }
    std::shared_ptr<IThreadRun> TryExecuteOnBackgroundThread(BackgroundAction action,
                                                             std::string_view name) override;

private:
    ThreadPool& _threadPool;
    IDispatcher& _dispatcher;
    const std::unique_ptr<ILogger> _logger;
};

}  // namespace framework
