#pragma once

#include "framework/core/ILogReader.h"
#include "framework/core/IUnixTimeProvider.h"
#include "framework/core/LogFileHandle.h"

namespace framework {

/// The log files: one for each run of the app, named after its start time.
class LogIo final : public ILogReader {
public:
    LogIo(IFileStorage& fileStorage, const IUnixTimeProvider& unixTimeProvider, ILogger& logger);

    const std::string& CurrentLogPath() const { return _currentLogPath; }

    void Write(LogFileHandle::Line line) { _current.AddLog(std::move(line)); }
    bool Flush(std::chrono::milliseconds limit) { return _current.Flush(limit); }

    std::optional<std::string> Read(const std::string& logFilePath) override;
    std::optional<std::string> ReadCurrent() override;
    std::optional<std::string> ReadEndOfCurrent(std::size_t bytes) override;
    std::vector<std::string> GetLogFilePaths() override;
    /// Doesn't remove the log file of this run.
    bool RemoveLogFile(const std::string& logFilePath);

private:
    std::optional<std::string> ReadEnd(const std::string& logFilePath, std::size_t bytes);

    IFileStorage& _fileStorage;
    const std::string _currentLogPath;
    LogFileHandle _current;
};

}  // namespace framework
