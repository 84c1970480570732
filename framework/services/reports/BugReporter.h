#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "framework/core/ILogger.h"

namespace framework {

class ServiceLocator;

/// Collects what helps to understand a bug and sends it to a server.
class BugReporter {
public:
    struct Report {
        std::string logs;
        std::string reporter;
        std::string title;
        std::string description;
    };

    BugReporter(ServiceLocator& serviceLocator, std::string serverUrl);

    /// The logs of this run and of the one before, each below a line that divides them.
    std::string CollectLogs();
    /// The latest ones, from the oldest to the newest. What can't be read is left out.
    std::vector<std::string> GetLogs(int filesAmount);

    std::string GetScreenshotPath();
    /// Writes what the next frame shows, in place of the last picture.
    void TakeScreenshot();
    bool HasScreenshot();

    /// Takes the picture along if there is one. A failure is logged.
    void SendBugReport(const Report& report, std::function<void()> onSuccess);

private:
    ServiceLocator& _serviceLocator;
    /// Shared with the requests, which may end later.
    const std::shared_ptr<ILogger> _logger;
    const std::string _serverUrl;
};

}  // namespace framework
