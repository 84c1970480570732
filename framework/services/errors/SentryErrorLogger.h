#pragma once

#include <filesystem>
#include <functional>
#include <memory>

#include "framework/core/LockedObject.h"
#include "framework/core/OrderedMap.h"
#include "framework/core/WeakTarget.h"
#include "framework/services/errors/IErrorLogger.h"
#include "framework/services/errors/IErrorsSendSwitcher.h"
#include "framework/services/errors/LogsReader.h"
#include "framework/services/errors/VerificationUtils.h"

namespace platform {
class ICrashReporter;
struct CrashEvent;
}  // namespace platform

namespace framework {

class ServiceLocator;

/// Reports errors through the crash-reporting service, which also detects exceptions itself. Both kinds of
/// events are filtered and cleaned in the same way.
class SentryErrorLogger final : public IErrorLogger,
                                public IErrorsSendSwitcher,
                                public WeakTarget,
                                public std::enable_shared_from_this<SentryErrorLogger> {
public:
    /// `userId` is called on the crash reporter's thread.
    SentryErrorLogger(platform::ICrashReporter& reporter, const ServiceLocator& services,
                      std::unique_ptr<VerificationUtils> verificationUtils, const LogsReader& logsReader,
                      std::function<std::string()> userId, std::string serverName);
    ~SentryErrorLogger() override;
    SentryErrorLogger(const SentryErrorLogger&) = delete;
    SentryErrorLogger& operator=(const SentryErrorLogger&) = delete;

    /// The crash-reporting service stores its files in `dataPath`.
    void Start(const SentrySettings& settings, const std::filesystem::path& dataPath);

    void SetUserData(const std::string& key, const std::string& value) override;
    bool IsErrorNeglected(std::string_view error) override;
    void SaveIssue(const LogData& line) override;

    /// This switch has no effect: the crash-reporting service always sends its reports.
    bool SendErrors() const override { return _sendErrors; }
    void SetSendErrors(bool isSending) override { _sendErrors = isSending; }

private:
    /// These two functions return false if the event shouldn't be reported.
    bool Convert(platform::CrashEvent& event);
    bool BeforeSend(platform::CrashEvent& event);

    platform::ICrashReporter& _reporter;
    ILogger& _logger;
    const std::string _gameVersion;
    const std::unique_ptr<VerificationUtils> _verificationUtils;
    const LogsReader _logsReader;
    const std::function<std::string()> _userId;
    const std::string _serverName;
    LockedObject<OrderedMap<std::string, std::string>> _tags;
    std::atomic<bool> _sendErrors{false};
};

}  // namespace framework
