#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Log.h"
#include "framework/core/ICustomService.h"
#include "framework/core/ILogPrinter.h"
#include "framework/core/LockedObject.h"

namespace framework {

/// Copies the engine's own messages to the log as long as this object exists: all messages from the main
/// thread, but only exceptions and failed assertions from other threads.
class EngineLogsConnector final : public ICustomService {
public:
    explicit EngineLogsConnector(ILogPrinter& logger);
    ~EngineLogsConnector() override;
    EngineLogsConnector(const EngineLogsConnector&) = delete;
    EngineLogsConnector& operator=(const EngineLogsConnector&) = delete;

    /// Sets the messages of exceptions whose call stack is logged separately, in an entry before the
    /// exception. Ignores case.
    void SetErrorsToHideCallStack(std::vector<std::string> errorsToHideCallStack);

private:
    void ApplicationOnLogMessageReceived(const engine::log::Message& message);
    void ApplicationOnLogMessageReceivedThreaded(const engine::log::Message& message);
    bool ShouldHideCallStack(std::string_view message) const;

    ILogPrinter& _logger;
    LockedObject<std::vector<std::string>> _errorsToHideCallStack;
    const int _mainThreadListener;
    const int _otherThreadsListener;
};

}  // namespace framework
