#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <vector>

namespace framework {

/// Reads the log files of this run and of earlier ones, on any thread.
class ILogReader {
public:
    virtual ~ILogReader() = default;

    /// Nothing when it can't be read.
    virtual std::optional<std::string> Read(const std::string& logFilePath) = 0;
    /// This run's. Waits a moment for the last lines; those of a busy disk may still be missing.
    virtual std::optional<std::string> ReadCurrent() = 0;
    /// Only as much as this from its end: a long run's log may be too large to read it often.
    virtual std::optional<std::string> ReadEndOfCurrent(std::size_t bytes) = 0;
    virtual std::vector<std::string> GetLogFilePaths() = 0;
};

}  // namespace framework
