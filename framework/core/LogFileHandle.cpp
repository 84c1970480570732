/*
 * Writes log lines to a file on a thread of its own, so that logging threads only append to a
 * queue. The writer takes the whole queue as one batch, saves it and repeats failed attempts after
 * growing pauses. The queue, the flags and the line counters are shared under `_sync`, while the
 * stream and the retry delay are used only by the writer.
 */
#include "framework/core/LogFileHandle.h"

#include <algorithm>
#include <utility>

#include "framework/core/Format.h"
#include "framework/core/StringValidator.h"

namespace framework {
namespace {

using namespace std::chrono_literals;

constexpr std::chrono::milliseconds TIME_TO_GATHER = 20ms;
constexpr std::size_t MAX_LINES_WHILE_FAILING = 10'000;
constexpr std::chrono::milliseconds FIRST_RETRY_DELAY = 100ms;
constexpr std::chrono::milliseconds LONGEST_RETRY_DELAY = 1min;

}  // namespace

// `_writer` must be initialised last, because its thread uses the other members at once.
LogFileHandle::LogFileHandle(std::string filePath, IFileStorage& fileStorage, ILogger& logger)
    : _filePath(std::move(filePath)),
      _fileStorage(fileStorage),
      _logger(logger),
      _writer(&LogFileHandle::Run, this) {}

LogFileHandle::~LogFileHandle() {
    {
        const std::lock_guard lock(_sync);
        _isEnding = true;
        _hasWork.notify_one();
    }
    _writer.join();
}

void LogFileHandle::AddLog(Line line) {
    const bool isUrgent = line->Priority() >= Priority::Error;
    {
        const std::lock_guard lock(_sync);
        // Lines dropped here aren't counted in `_queuedLines`, so `Flush` doesn't wait for them.
        if (_isFailing && _queue.size() >= MAX_LINES_WHILE_FAILING) {
            ++_lostLines;
            return;
        }
        _queue.push_back(std::move(line));
        ++_queuedLines;
        // A writer that is gathering or saving finds ordinary lines by itself later; only an idle
        // one must be woken for them.
        if (!isUrgent && !_isIdle) return;
        _isIdle = false;
        _isUrgent = _isUrgent || isUrgent;
    }
    _hasWork.notify_one();
}

bool LogFileHandle::Flush(std::chrono::milliseconds limit) {
    std::unique_lock lock(_sync);
    if (!_queue.empty()) {
        _isUrgent = true;
        _hasWork.notify_one();
    }
    // `all` is fixed at the call, so lines added later don't prolong the wait.
    return _isSaved.wait_for(lock, limit, [this, all = _queuedLines] { return _savedLines >= all; });
}

void LogFileHandle::Run() {
    Lines lines;
    while (TakeLines(lines)) {
        bool isLastTry = false;
        while (!TrySave(lines) && !isLastTry) isLastTry = !WaitToTryAgain();
        lines.clear();
    }
}

bool LogFileHandle::TakeLines(Lines& lines) {
    std::unique_lock lock(_sync);
    // The writer is done with earlier batches, so only queued lines are outstanding: with 10 lines
    // added and 3 queued, this gives 7.
    _savedLines = _queuedLines - _queue.size();
    _isSaved.notify_all();
    _hasWork.wait_for(lock, TIME_TO_GATHER, [this] { return _isUrgent || _isEnding; });
    _isIdle = _queue.empty();
    _hasWork.wait(lock, [this] { return !_queue.empty() || _isEnding; });
    _isIdle = _isUrgent = false;
    lines.swap(_queue);
    // Empty only when ending with nothing queued, so remaining lines still get an attempt before
    // the thread stops.
    return !lines.empty();
}

bool LogFileHandle::TrySave(Lines& lines) {
    try {
        std::exception_ptr failure;
        if (!_fileStream)
            _fileStream = _fileStorage.GetFileStream(_filePath, FileMode::Append, FileAccess::Write, failure);
        if (!_fileStream) std::rethrow_exception(failure);
        for (const Line& line : lines)
            _fileStream->Write(StringValidator::GetUTF8OnlyString(line->Message()));
        // The stream has buffered the lines, so they aren't lost if writing them to the file fails.
        lines.clear();
        _fileStream->Flush();
    } catch (...) {
        ReportFailure(std::current_exception());
        return false;
    }
    ReportRecovery();
    return true;
}

void LogFileHandle::ReportFailure(const std::exception_ptr& failure) {
    {
        const std::lock_guard lock(_sync);
        // Only the first of several failures in a row is logged and resets the delay.
        if (std::exchange(_isFailing, true)) return;
    }
    _retryDelay = FIRST_RETRY_DELAY;
    _logger.Exception(failure, {"the log file can't be written: " + _filePath});
}

void LogFileHandle::ReportRecovery() {
    std::size_t lostLines = 0;
    {
        const std::lock_guard lock(_sync);
        _isFailing = false;
        lostLines = std::exchange(_lostLines, 0);
    }
    if (lostLines > 0)
        _logger.Warning(SafeFormat("log lines lost while the file could not be written: {0}", lostLines));
}

bool LogFileHandle::WaitToTryAgain() {
    std::unique_lock lock(_sync);
    if (_hasWork.wait_for(lock, _retryDelay, [this] { return _isEnding; })) return false;
    // The pauses are 100, 200, 400 ms and so on; after 51.2 s, the next is capped at one minute.
    _retryDelay = std::min(_retryDelay * 2, LONGEST_RETRY_DELAY);
    return true;
}

}  // namespace framework
