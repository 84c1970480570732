/*
 * Names the log file of this run after its start time, and reads, lists and removes log files
 * through the file storage. New lines wait in the queue of the file handle, so reading the current
 * log flushes that queue first. The read methods all end in one helper that asks for the last
 * bytes of a file.
 */
#include "framework/core/LogIo.h"

#include "framework/core/Format.h"

namespace framework {
namespace {

constexpr std::string_view FOLDER = "vorlith/logs";

}  // namespace

LogIo::LogIo(IFileStorage& fileStorage, const IUnixTimeProvider& unixTimeProvider, ILogger& logger)
    : _fileStorage(fileStorage),
      _currentLogPath(SafeFormat("{0}/{1}.log", FOLDER, unixTimeProvider.GetUnixTimeSeconds())),
      _current(_currentLogPath, fileStorage, logger) {}

std::optional<std::string> LogIo::Read(const std::string& logFilePath) {
    return ReadEnd(logFilePath, std::string::npos);
}

std::optional<std::string> LogIo::ReadCurrent() {
    return ReadEndOfCurrent(std::string::npos);
}

std::optional<std::string> LogIo::ReadEndOfCurrent(std::size_t bytes) {
    constexpr std::chrono::milliseconds PATIENCE{200};
    // The result is ignored: after 200 ms the file is read anyway, perhaps without the latest
    // lines.
    Flush(PATIENCE);
    return ReadEnd(_currentLogPath, bytes);
}

std::vector<std::string> LogIo::GetLogFilePaths() {
    return _fileStorage.GetAllFilesInDirectory(FOLDER, false);
}

bool LogIo::RemoveLogFile(const std::string& logFilePath) {
    return logFilePath != _currentLogPath && _fileStorage.RemoveFile(logFilePath);
}

std::optional<std::string> LogIo::ReadEnd(const std::string& logFilePath, std::size_t bytes) {
    // The file of this run may not exist yet, so create it if necessary.
    const auto stream =
        _fileStorage.GetFileStream(logFilePath, FileMode::OpenOrCreate, FileAccess::ReadWrite);
    if (!stream) return std::nullopt;
    return stream->ReadEnd(bytes);
}

}  // namespace framework
