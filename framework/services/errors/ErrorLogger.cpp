#include "framework/services/errors/ErrorLogger.h"

#include <filesystem>

#include "framework/core/Format.h"
#include "framework/core/IFileStorage.h"
#include "framework/core/ServiceLocator.h"
#include "framework/services/errors/AnrDetector.h"

namespace framework {
namespace {

/// Whether this thread is currently writing a record. If that fails, for instance because the disk is full,
/// the failure must not be recorded: that would fail too, and so on forever.
thread_local bool isWritingRecord = false;

ErrorInfo DescribeDevice(const ServiceLocator& services) {
    const DeviceInfo& device = services.DeviceInfo();
    ErrorInfo info;
    info.platform = DeviceInfo::PlatformName;
    info.deviceType = device.Model();
    info.deviceId = device.DeviceId();
    info.gameVersion = services.GameVersion();
    info.quality = std::to_string(device.PhysicalMemoryGB());
    return info;
}

}  // namespace

ErrorLogger::ErrorLogger(const ServiceLocator& services, std::unique_ptr<VerificationUtils> verificationUtils,
                         const LogsReader& logsReader, UserIdProvider userId)
    : _fileStorage(services.FileStorage()),
      _time(services.UnixTimeProvider()),
      _backgroundWorker(services.BackgroundWorker()),
      _device(DescribeDevice(services)),
      _verificationUtils(std::move(verificationUtils)),
      _logsReader(logsReader),
      _userId(std::move(userId)) {
    for (const std::filesystem::path hang : _fileStorage.GetAllFilesInDirectory(AnrDetector::DIR, false))
        _fileStorage.MoveFile(hang, DIR / hang.filename(), true);
}

void ErrorLogger::SetUserData(const std::string& key, const std::string& value) {
    if (!key.empty()) _userData.Invoke([&](auto& data) { data.Set(key, value); });
}

bool ErrorLogger::IsErrorNeglected(std::string_view error) {
    return _verificationUtils->IsErrorNeglected(error);
}

void ErrorLogger::SaveIssue(const LogData& line) {
    if (line.Priority() <= Priority::Info || isWritingRecord) return;
    auto record = StoreLog(line.Priority(), line.Message(), DIR);
    if (!record) return;
    const std::string name = "store error info: " + record->info.message;
    const auto write = [self = shared_from_this(), record = *std::move(record)](auto&&...) {
        self->Write(record);
    };
    // Background threads take no new work while the app is shutting down, so write the record on this thread.
    if (!_backgroundWorker.TryExecuteOnBackgroundThread(write, name)) write();
}

std::optional<std::string> ErrorLogger::SaveAnr(const std::string& dir) {
    auto record = StoreLog(Priority::Exception, "ANR", dir);
    if (!record) return std::nullopt;
    record->info.isAnr = true;
    std::string path = record->path;
    Write(*std::move(record));
    return path;
}

std::optional<ErrorLogger::NewRecord> ErrorLogger::StoreLog(Priority priority, std::string_view message,
                                                            std::string_view dir) {
    auto verified = _verificationUtils->Verify(message);
    if (!verified) return std::nullopt;
    if (!_stored.Get([&](auto& stored) { return stored.insert(verified->crc).second; })) return std::nullopt;

    NewRecord record{.path = {}, .info = _device};
    record.info.timestamp = std::to_string(_time.GetUnixTimeSeconds());
    record.info.message = std::move(verified->message);
    record.info.priority = priority;
    record.info.crc = std::move(verified->crc);
    record.info.userData = _userData.Get([](const auto& data) { return data; });
    record.path = SafeFormat("{0}/{1}_{2}", dir, record.info.timestamp, record.info.crc);
    return record;
}

void ErrorLogger::Write(NewRecord record) const {
    isWritingRecord = true;
    try {
        if (_userId) record.info.userId = _userId();
        LogsReader::Logs logs = _logsReader.GetLogs();
        record.info.logs = std::move(logs.last);
        record.info.fullLogsCompressed = std::move(logs.fullZippedBase64);
    } catch (const std::exception&) {
        // For instance, the log can't be read. The record is useful without it, too.
    }
    try {
        _fileStorage.SaveFile(record.path, StoredValue::Write(record.info).Write());
    } catch (const std::exception&) {
        // The file storage has already logged the error.
    }
    isWritingRecord = false;
}

}  // namespace framework
