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
    // This run's file may not be there yet.
    const auto stream =
        _fileStorage.GetFileStream(logFilePath, FileMode::OpenOrCreate, FileAccess::ReadWrite);
    if (!stream) return std::nullopt;
    return stream->ReadString();
}

std::optional<std::string> LogIo::ReadCurrent() {
    constexpr std::chrono::milliseconds PATIENCE{200};
    Flush(PATIENCE);
    return Read(_currentLogPath);
}

std::vector<std::string> LogIo::GetLogFilePaths() {
    return _fileStorage.GetAllFilesInDirectory(FOLDER, false);
}

bool LogIo::RemoveLogFile(const std::string& logFilePath) {
    return logFilePath != _currentLogPath && _fileStorage.RemoveFile(logFilePath);
}

}  // namespace framework
