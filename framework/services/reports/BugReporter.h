#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "framework/core/ILogger.h"

namespace framework {

class ServiceLocator;

/// Collects information about a bug and sends it to a server.
class BugReporter {
public:
    struct Report {
        std::string logs;
        std::string reporter;
        std::string title;
        std::string description;
    };

    BugReporter(ServiceLocator& serviceLocator, std::string serverUrl);

    /// Returns the logs of this run and the previous one, each after a separator line.
    std::string CollectLogs();
    /// Returns the latest logs, oldest first. Logs that can't be read are left out.
    std::vector<std::string> GetLogs(int filesAmount);

    std::string GetScreenshotPath();
    /// Saves a picture of the next frame, which replaces the previous screenshot.
    void TakeScreenshot();
    bool HasScreenshot();

    /// Includes the screenshot if there is one. Failures are only logged.
    void SendBugReport(const Report& report, std::function<void()> onSuccess);

private:
    ServiceLocator& _serviceLocator;
    /// Shared with the requests, which may outlive the reporter.
    const std::shared_ptr<ILogger> _logger;
    const std::string _serverUrl;
};

}  // namespace framework
