/*
 * Passes actions to the thread pool together with the dispatcher, and refuses them once the app is
 * shutting down. Callers must therefore expect a null result.
 */
#include "framework/core/BackgroundWorker.h"

#include <utility>

#include "framework/core/ThreadPool.h"

namespace framework {

BackgroundWorker::BackgroundWorker(ThreadPool& threadPool, IDispatcher& dispatcher, ILogger& logger)
    : _threadPool(threadPool), _dispatcher(dispatcher), _logger(logger.GetWrapper("BACKGROUND_WORKER")) {}

std::shared_ptr<IThreadRun> BackgroundWorker::TryExecuteOnBackgroundThread(BackgroundAction action,
                                                                           std::string_view name) {
    // Checked before logging, so a refused action leaves no log line and is dropped without being
    // run.
    if (_dispatcher.IsAppShuttingDown()) return nullptr;
    _logger->Info("executing action in background: " + std::string(name));
    return _threadPool.ExecuteActionInBackground(_dispatcher, std::move(action), name);
}

}  // namespace framework
