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

    /// Returns nothing if the file can't be opened. A missing file is created.
    virtual std::optional<std::string> Read(const std::string& logFilePath) = 0;
    /// Reads the log of this run. Waits briefly until the latest lines are written; if the disk is busy, some
    /// may still be missing.
    virtual std::optional<std::string> ReadCurrent() = 0;
    /// Reads only the last `bytes` bytes of this run's log. After a long run, the file may be too large to be
    /// read completely each time.
    virtual std::optional<std::string> ReadEndOfCurrent(std::size_t bytes) = 0;
    virtual std::vector<std::string> GetLogFilePaths() = 0;
};

}  // namespace framework
