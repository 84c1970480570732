#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "framework/core/IDispatcher.h"
#include "framework/core/IThreadRun.h"

namespace framework {

/// Gets the way back to the main thread and its own run. Each action has a thread of its own and may live as
/// long as the app; what it throws is logged.
using BackgroundAction = std::function<void(IDispatcher& dispatcher, IThreadRun& run)>;

/// Starts work beside the main thread.
class IBackgroundWorker {
public:
    virtual ~IBackgroundWorker() = default;

    virtual IDispatcher& Dispatcher() const = 0;
    /// Null, and nothing runs, once the app shuts down.
    virtual std::shared_ptr<IThreadRun> TryExecuteOnBackgroundThread(BackgroundAction action,
                                                                     std::string_view name) = 0;
};

}  // namespace framework
