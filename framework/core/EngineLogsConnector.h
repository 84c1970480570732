#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Log.h"
#include "framework/core/ICustomService.h"
#include "framework/core/ILogPrinter.h"
#include "framework/core/LockedObject.h"

namespace framework {

/// Brings what the engine reports into the log, as long as it lives: everything from the main thread, of
/// other threads only failures.
class EngineLogsConnector final : public ICustomService {
public:
    explicit EngineLogsConnector(ILogPrinter& logger);
    ~EngineLogsConnector() override;
    EngineLogsConnector(const EngineLogsConnector&) = delete;
    EngineLogsConnector& operator=(const EngineLogsConnector&) = delete;

    /// Exceptions with one of these texts, in capitals or not, have their call stack in a line of its own.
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
