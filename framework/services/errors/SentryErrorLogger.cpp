/*
 * Passes warnings and errors from the game's log to the crash reporter, and filters what the
 * reporter is about to send. `SaveIssue` only captures the bare message; `BeforeSend` later cleans
 * it and adds the player, version, log and tags. Events that the reporter detects itself take the
 * same path through `BeforeSend`, so the rules for dropping events belong there.
 */
#include "framework/services/errors/SentryErrorLogger.h"

#include "framework/core/ServiceLocator.h"
#include "platform/crashes/ICrashReporter.h"

namespace framework {

using platform::CrashEvent;

namespace {

constexpr const char* ENV_PROD = "prod";
constexpr const char* ENV_DEV = "dev";

CrashEvent::Level ToLevel(Priority priority) {
    switch (priority) {
        case Priority::Info:
            return CrashEvent::Level::Info;
        case Priority::Warning:
            return CrashEvent::Level::Warning;
        case Priority::Error:
            return CrashEvent::Level::Error;
        case Priority::Exception:
            return CrashEvent::Level::Fatal;
        default:
            return CrashEvent::Level::Debug;
    }
}

}  // namespace

SentryErrorLogger::SentryErrorLogger(platform::ICrashReporter& reporter, const ServiceLocator& services,
                                     std::unique_ptr<VerificationUtils> verificationUtils,
                                     const LogsReader& logsReader, std::function<std::string()> userId,
                                     std::string serverName)
    : _reporter(reporter),
      _logger(services.Logger()),
      _gameVersion(services.GameVersion()),
      _verificationUtils(std::move(verificationUtils)),
      _logsReader(logsReader),
      _userId(std::move(userId)),
      _serverName(std::move(serverName)) {}

SentryErrorLogger::~SentryErrorLogger() {
    // The reporter's callback uses `this`, so the reporter is closed here, while the members still
    // exist.
    _reporter.Close();
}

void SentryErrorLogger::Start(const SentrySettings& settings, const std::filesystem::path& dataPath) {
    if (DeviceInfo::IsEditor && !settings.captureInEditor) return;
    platform::CrashReporterOptions options{.address = settings.dsn, .folder = dataPath};
    // Has to be set before `Start`, which takes over the options.
    options.beforeSend = [this](CrashEvent& event) { return BeforeSend(event); };
    if (const auto zip = _logsReader.GetFullLogsCompressed(); !zip.empty())
        options.attachments["log_data.zip"].assign(zip.begin(), zip.end());
    _reporter.Start(std::move(options));
}

void SentryErrorLogger::SetUserData(const std::string& key, const std::string& value) {
    // Entries with an empty key are ignored. The lock is needed because `Convert` reads the tags
    // on the reporter's thread.
    if (!key.empty()) _tags.Invoke([&](auto& tags) { tags.Set(key, value); });
}

bool SentryErrorLogger::IsErrorNeglected(std::string_view error) {
    return _verificationUtils->IsErrorNeglected(error);
}

void SentryErrorLogger::SaveIssue(const LogData& line) {
    if (line.Priority() <= Priority::Info) return;
    _reporter.Capture({.level = ToLevel(line.Priority()), .message = line.Message()});
}

// Drops unwanted events first and only then fills in the rest, so the log isn't read for an event
// that won't be sent. An event without a level passes the first check.
bool SentryErrorLogger::Convert(CrashEvent& event) {
    if (event.level && *event.level < CrashEvent::Level::Warning) return false;
    // Drop errors that the reporter has found in the engine's log, unless they are exceptions. The game's log
    // also receives those of the main thread, and reports them through `SaveIssue`.
    if (event.exceptionType == platform::ICrashReporter::LOGGED_ERROR) return false;
    auto verified = _verificationUtils->Verify(event.message);
    if (!verified) return false;

    event.message = std::move(verified->message);
    // Using the crc of the cleaned message as the fingerprint groups occurrences that differ only
    // in their varying parts.
    event.fingerprint = std::move(verified->crc);
    event.userId = _userId();
    event.release = _gameVersion;
    event.extra["logs"] = _logsReader.GetLastLogs().value_or("");
    event.environment = DeviceInfo::IsProdBuild ? ENV_PROD : ENV_DEV;
    event.serverName = _serverName;
    _tags.Invoke([&](const auto& tags) {
        // Tags set by the game replace those with the same key that the event already has.
        for (const auto& [key, value] : tags) event.tags[key] = value;
    });
    return true;
}

bool SentryErrorLogger::BeforeSend(CrashEvent& event) {
    // Drop the copies: the game's log also writes its lines to the engine's log, where the crash reporter
    // finds them a second time.
    if (event.message.starts_with(Logger::LOOP_GUARD_PREFIX) || !Convert(event)) return false;
    // Logged as `Info`, which `SaveIssue` ignores, so this line doesn't cause another report.
    _logger.Info("will send (" + event.fingerprint + "): " + event.message);
    return true;
}

}  // namespace framework
