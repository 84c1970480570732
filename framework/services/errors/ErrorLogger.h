#pragma once

#include <functional>
#include <memory>
#include <unordered_set>

#include "framework/core/LockedObject.h"
#include "framework/core/WeakTarget.h"
#include "framework/services/errors/ErrorInfo.h"
#include "framework/services/errors/IAnrSaver.h"
#include "framework/services/errors/IErrorLogger.h"
#include "framework/services/errors/LogsReader.h"
#include "framework/services/errors/VerificationUtils.h"

namespace framework {

class IBackgroundWorker;
class IFileStorage;
class IUnixTimeProvider;
class ServiceLocator;

/// Writes records of warnings and errors to the device, where they stay until they have been sent. An error
/// that occurs several times in a run is recorded only once.
class ErrorLogger final : public IErrorLogger,
                          public IAnrSaver,
                          public WeakTarget,
                          public std::enable_shared_from_this<ErrorLogger> {
public:
    /// The folder of the records that are waiting to be sent.
    static constexpr std::string_view DIR = "vorlith/error_logs";
    using UserIdProvider = std::function<std::string()>;

    /// `userId` may be called on any thread. The constructor also moves the records of hangs that ended an
    /// earlier run to `DIR`, so that they are sent.
    ErrorLogger(const ServiceLocator& services, std::unique_ptr<VerificationUtils> verificationUtils,
                const LogsReader& logsReader, UserIdProvider userId);

    void SetUserData(const std::string& key, const std::string& value) override;
    bool IsErrorNeglected(std::string_view error) override;
    void SaveIssue(const LogData& line) override;
    std::optional<std::string> SaveAnr(const std::string& dir) override;

private:
    struct NewRecord {
        std::string path;
        ErrorInfo info;
    };

    /// Returns nothing if the error shouldn't be recorded.
    std::optional<NewRecord> StoreLog(Priority priority, std::string_view message, std::string_view dir);
    void Write(NewRecord record) const;

    IFileStorage& _fileStorage;
    const IUnixTimeProvider& _time;
    IBackgroundWorker& _backgroundWorker;
    /// The data that is the same in every record.
    const ErrorInfo _device;
    const std::unique_ptr<VerificationUtils> _verificationUtils;
    const LogsReader _logsReader;
    const UserIdProvider _userId;
    LockedObject<std::unordered_set<std::string>> _stored;
    LockedObject<OrderedMap<std::string, std::string>> _userData;
};

}  // namespace framework
