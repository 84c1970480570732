#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "framework/core/IDevTools.h"
#include "framework/core/ILogReader.h"

namespace framework {

/// Reads this run's log for error reports. Can be used on any thread.
class LogsReader {
public:
    struct Logs {
        std::optional<std::string> last;
        /// The whole log. Only set if `attachFullLogs` is set and the developer tools are enabled.
        std::optional<std::string> fullZippedBase64;
    };

    LogsReader(ILogReader& logReader, const IDevTools& devTools, bool attachFullLogs, int maxLogSizeBytes);

    Logs GetLogs() const;
    std::optional<std::string> GetLastLogs() const;
    /// Returns the whole log as a zip archive, but only on players' devices: it is empty if the developer
    /// tools are enabled.
    std::vector<std::uint8_t> GetFullLogsCompressed() const;

private:
    std::string GetTail(const std::string& log) const;

    ILogReader& _logReader;
    const IDevTools& _devTools;
    const bool _attachFullLogs;
    const int _maxLogSize;
};

}  // namespace framework
