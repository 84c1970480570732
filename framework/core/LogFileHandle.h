#pragma once

#include <chrono>
#include <condition_variable>
#include <cstddef>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "framework/core/IFileStorage.h"
#include "framework/core/ILogger.h"
#include "framework/core/LogData.h"

namespace framework {

/// Writes lines to the end of a file on a thread of its own, so that nobody who logs waits for the disk.
/// Lines wait for each other for a moment, errors don't. While the file can't be written it keeps the first
/// lines and tries again now and then; the logger hears of it once.
class LogFileHandle {
public:
    using Line = std::shared_ptr<const LogData>;

    LogFileHandle(std::string filePath, IFileStorage& fileStorage, ILogger& logger);
    /// Writes what is left first.
    ~LogFileHandle();
    LogFileHandle(const LogFileHandle&) = delete;
    LogFileHandle& operator=(const LogFileHandle&) = delete;

    void AddLog(Line line);
    /// Waits until all lines so far are written. False when they aren't after this time.
    bool Flush(std::chrono::milliseconds limit);

private:
    using Lines = std::vector<Line>;

    void Run();
    /// Waits for new lines. False when there won't be any more.
    bool TakeLines(Lines& lines);
    /// Leaves the lines that have to be handed in again.
    bool TrySave(Lines& lines);
    void ReportFailure(const std::exception_ptr& failure);
    void ReportRecovery();
    /// False when there is time for one last try only.
    bool WaitToTryAgain();

    const std::string _filePath;
    IFileStorage& _fileStorage;
    ILogger& _logger;

    /// The writer's own.
    std::unique_ptr<IFileStream> _fileStream;
    std::chrono::milliseconds _retryDelay{0};

    std::mutex _sync;
    std::condition_variable _hasNews;
    std::condition_variable _isSaved;
    Lines _queue;
    /// Both count from the start.
    std::size_t _queuedLines = 0;
    std::size_t _savedLines = 0;
    /// The writer sleeps until somebody wakes it, which costs more than to log a line.
    bool _isIdle = false;
    bool _isHurried = false;
    bool _isFailing = false;
    bool _isEnding = false;
    std::size_t _lostLines = 0;
    std::thread _writer;
};

}  // namespace framework
