#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "framework/core/IDispatcher.h"
#include "framework/core/IThreadRun.h"

namespace framework {

/// Work for a background thread. `dispatcher` runs actions on the main thread, and `run` controls this piece
/// of work. Each action has a thread of its own and may run as long as the app; exceptions are logged.
using BackgroundAction = std::function<void(IDispatcher& dispatcher, IThreadRun& run)>;

class IBackgroundWorker {
public:
    virtual ~IBackgroundWorker() = default;

    virtual IDispatcher& Dispatcher() const = 0;
    /// Returns null, without running the action, once the app is shutting down.
    virtual std::shared_ptr<IThreadRun> TryExecuteOnBackgroundThread(BackgroundAction action,
                                                                     std::string_view name) = 0;
};

}  // namespace framework
