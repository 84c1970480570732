#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "framework/core/IDevTools.h"
#include "framework/core/ILogReader.h"

namespace framework {

/// What of this run's log goes with a report. For any thread.
class LogsReader {
public:
    struct Logs {
        std::optional<std::string> last;
        /// Only for developers.
        std::optional<std::string> fullZippedBase64;
    };

    LogsReader(ILogReader& logReader, const IDevTools& devTools, bool attachFullLogs, int maxLogSizeBytes);

    Logs GetLogs() const;
    std::optional<std::string> GetLastLogs() const;
    /// A zip archive of the whole log, for players' devices. Empty where the developer tools are on.
    std::vector<std::uint8_t> GetFullLogsCompressed() const;

private:
    std::string GetTail(const std::string& log) const;

    ILogReader& _logReader;
    const IDevTools& _devTools;
    const bool _attachFullLogs;
    const int _maxLogSize;
};

}  // namespace framework
