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

/// Appends lines to a file on a thread of its own, so that logging never waits for the disk. Lines are
/// collected for a moment and written together, but errors are written at once. If writing fails, the thread
/// keeps trying, with pauses that grow up to a minute. It logs the failure only once, and drops new lines
/// while 10,000 are waiting.
class LogFileHandle {
public:
    using Line = std::shared_ptr<const LogData>;

    LogFileHandle(std::string filePath, IFileStorage& fileStorage, ILogger& logger);
    /// Writes the remaining lines first, if the file can be written.
    ~LogFileHandle();
    LogFileHandle(const LogFileHandle&) = delete;
    LogFileHandle& operator=(const LogFileHandle&) = delete;

    void AddLog(Line line);
    /// Waits until all lines so far are written. Returns false if that takes longer than `limit`.
    bool Flush(std::chrono::milliseconds limit);

private:
    using Lines = std::vector<Line>;

    void Run();
    /// Waits for new lines. Returns false if there won't be any more.
    bool TakeLines(Lines& lines);
    /// Writes the lines to the file. If that fails, `lines` contains those that must be passed in again.
    bool TrySave(Lines& lines);
    void ReportFailure(const std::exception_ptr& failure);
    void ReportRecovery();
    /// Waits before the next attempt. Returns false if this object is being destroyed, which leaves time for
    /// only one more.
    bool WaitToTryAgain();

    const std::string _filePath;
    IFileStorage& _fileStorage;
    ILogger& _logger;

    /// Only the writer thread uses `_fileStream` and `_retryDelay`.
    std::unique_ptr<IFileStream> _fileStream;
    std::chrono::milliseconds _retryDelay{0};

    std::mutex _sync;
    std::condition_variable _hasWork;
    std::condition_variable _isSaved;
    Lines _queue;
    /// The number of lines queued since the start, including those already saved.
    std::size_t _queuedLines = 0;
    std::size_t _savedLines = 0;
    /// Whether the writer thread must be woken for a new line. Waking it takes longer than logging a line, so
    /// it is done only if necessary.
    bool _isIdle = false;
    bool _isUrgent = false;
    bool _isFailing = false;
    bool _isEnding = false;
    std::size_t _lostLines = 0;
    std::thread _writer;
};

}  // namespace framework
