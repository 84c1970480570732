/*
 * Sets up error reporting when the component starts, by one of two routes that `useSentry`
 * selects. On the first, `ErrorLogger` stores records on the device, and `ErrorSender` later hands
 * them to `SendError`, which posts them as a form to the game's server. On the second,
 * `SentryErrorLogger` passes everything to the crash reporter. Both routes register an
 * `IErrorLogger` and an `IErrorsSendSwitcher`, so the public switch works without knowing which
 * one is active. The player's id is kept in shared, locked text, because reports are written on
 * other threads.
 */
#include "framework/services/errors/ErrorLoggerInitializer.h"

#include "engine/core/Engine.h"
#include "framework/core/EngineLogsConnector.h"
#include "framework/core/FindService.h"
#include "framework/core/Format.h"
#include "framework/core/IFileStorage.h"
#include "framework/core/ServiceLocator.h"
#include "framework/services/errors/AnrDetector.h"
#include "framework/services/errors/ErrorLogger.h"
#include "framework/services/errors/ErrorSender.h"
#include "framework/services/errors/SentryErrorLogger.h"
#include "platform/crashes/ICrashReporter.h"
#include "platform/http/IHttp.h"
#include "platform/keystore/Base64.h"

namespace framework {
namespace {

std::vector<platform::HttpField> MakeForm(const ErrorInfo& error) {
    std::vector<platform::HttpField> form{
        {.name = "player_id", .value = error.userId, .fileName = {}},
        {.name = "crc", .value = error.crc, .fileName = {}},
        {.name = "timestamp", .value = error.timestamp, .fileName = {}},
        {.name = "message", .value = error.message, .fileName = {}},
        {.name = "severity", .value = std::to_string(static_cast<int>(error.priority)), .fileName = {}},
        {.name = "platform", .value = error.platform, .fileName = {}},
        {.name = "device_type", .value = error.deviceType, .fileName = {}},
        {.name = "game_version", .value = error.gameVersion, .fileName = {}},
        {.name = "token", .value = error.userToken, .fileName = {}},
        {.name = "logs", .value = error.logs.value_or(""), .fileName = {}}};
    // `fullLogsCompressed` holds Base64 text, while the server gets the archive's raw bytes as a
    // file. Without an archive the form has no `files` part at all.
    if (const auto& zip = error.fullLogsCompressed; zip && !zip->empty())
        form.push_back(
            {.name = "files", .value = platform::Base64::Decode(*zip), .fileName = "log_data.zip"});
    return form;
}

void RestClientSend(engine::Engine& engine, const std::string& url, const ErrorInfo& error,
                    std::function<void(bool)> onFinish) {
    auto* const http = engine.Find<platform::IHttp>();
    // Reporting failure here, instead of just returning, lets `ErrorSender` finish this attempt:
    // it keeps the record and tries again later, for example once there is an address.
    if (!http || url.empty()) return onFinish(false);
    Services::Log()->Info("sending to: " + url + "\ncrc: " + error.crc + "\nerror: " + error.message);
    // The callback copies the crc because `error` refers to a local variable of `SendError`, which
    // may be gone when the response arrives.
    http->Send({.url = url, .headers = {}, .form = MakeForm(error)},
               [onFinish = std::move(onFinish), crc = error.crc](const platform::HttpResult& result) {
                   // A response can arrive after the services have been shut down, so logging
                   // depends on them, but `onFinish` doesn't.
                   if (!result.IsOk() && Services::Initialized())
                       Services::Log()->Info(SafeFormat(
                           "error while sending error info\ncrc: {0}\nstatus code: {1}\nresponse: {2}\n{3}",
                           crc, result.status, result.body, result.error));
                   onFinish(result.IsOk());
               });
}

/// Registers the error logger as a service, and passes it each line of the log on the thread that logs it.
template <class T>
void Register(ServiceLocator& services, const std::shared_ptr<T>& errorLogger) {
    services.AddService<IErrorLogger>(errorLogger);
    services.Logger().LogAdded().template Subscribe<&T::SaveIssue>(errorLogger.get());
}

}  // namespace

void ErrorLoggerInitializer::Describe(engine::Descriptor<ErrorLoggerInitializer>& d) {
    // `Create` dereferences the settings without a null check, so they are declared as required.
    d.RequiredFields<&ErrorLoggerInitializer::_settings>();
}

bool ErrorLoggerInitializer::SendErrors() const {
    const auto* const switcher = FindService<IErrorsSendSwitcher>();
    return switcher && switcher->SendErrors();
}

void ErrorLoggerInitializer::SetSendErrors(bool isSending) {
    if (auto* const switcher = FindService<IErrorsSendSwitcher>()) switcher->SetSendErrors(isSending);
}

void ErrorLoggerInitializer::SendError(const ErrorInfo& errorInfo, std::function<void(bool)> onFinish) {
    // The token is added to a copy at the time of sending. A record that was stored before the
    // player logged in, or in an earlier run, therefore goes out with the current token.
    ErrorInfo withToken = errorInfo;
    withToken.userToken = GetPlayerToken();
    RestClientSend(GetEngine(), GetBackendUri(), withToken, std::move(onFinish));
}

// `GetPlayerId` is called on the caller's thread before the lock is taken; other threads only see
// the stored copy. `Create` calls this once, so a derived class has to call it again when the id
// changes.
void ErrorLoggerInitializer::RememberPlayerId() {
    _playerId->Invoke([id = GetPlayerId()](std::string& last) { last = id; });
}

void ErrorLoggerInitializer::Create() {
    // Without the services nothing is registered, so `SendErrors` keeps returning false.
    if (!Services::Initialized()) return;
    ServiceLocator& services = *Services::Core();
    // The id has to be stored before a logger exists, as otherwise the first records could be
    // written with an empty one.
    RememberPlayerId();
    auto verificationUtils = std::make_unique<VerificationUtils>(services.Logger(), *_settings);
    const LogsReader logsReader(services.LogReader(), services.DevTools(), _settings->storeWholeZippedLog,
                                _settings->errorLogMaxSizeBytes);
    if (_settings->useSentry)
        CreateSentry(services, std::move(verificationUtils), logsReader);
    else
        CreateErrorLogger(services, std::move(verificationUtils), logsReader);
    // The connector is optional. It is configured after either route, even if the crash reporter
    // was missing.
    if (auto* const connector = services.TryGetService<EngineLogsConnector>())
        connector->SetErrorsToHideCallStack(_settings->errorsToHideCallStack);
}

// Builds the chain in the order of its dependencies: the logger that writes records, the sender
// that empties its folder, and last the hang detector, which needs the logger for saving.
void ErrorLoggerInitializer::CreateErrorLogger(ServiceLocator& services,
                                               std::unique_ptr<VerificationUtils> verificationUtils,
                                               const LogsReader& logsReader) {
    const auto errorLogger =
        std::make_shared<ErrorLogger>(services, std::move(verificationUtils), logsReader, PlayerIdProvider());
    Register(services, errorLogger);
    const auto send = [this](const ErrorInfo& error, std::function<void(bool)> onFinish) {
        SendError(error, std::move(onFinish));
    };
    // The sender calls the lambda long after this function has returned, and the lambda uses the
    // component through `this`, hence the `Bind` to it.
    const auto sender =
        std::make_shared<ErrorSender>(services, _settings->sendErrorIntervalSeconds, Bind(this, send));
    services.AddService<IErrorsSendSwitcher>(sender);
    sender->Start();
    if (!_settings->useAnrDetector) return;
    // The logger is passed as the `IAnrSaver`. `SentryErrorLogger` doesn't implement that
    // interface, so the other route has no detector.
    const auto detector = std::make_shared<AnrDetector>(services, _settings->anrDetectedTimeMS, errorLogger);
    services.AddService<AnrDetector>(detector);
    services.AddTicker(detector.get());
    detector->Start();
}

void ErrorLoggerInitializer::CreateSentry(ServiceLocator& services,
                                          std::unique_ptr<VerificationUtils> verificationUtils,
                                          const LogsReader& logsReader) {
    auto* const reporter = GetEngine().Find<platform::ICrashReporter>();
    // There is no fallback to the game's server: without a reporter, neither a logger nor a
    // switcher is registered.
    if (!reporter) return services.Logger().Info("no crash reporter available");
    const auto errorLogger = std::make_shared<SentryErrorLogger>(
        *reporter, services, std::move(verificationUtils), logsReader, PlayerIdProvider(), GetBackendUri());
    Register(services, errorLogger);
    services.AddService<IErrorsSendSwitcher>(errorLogger);
    errorLogger->Start(_settings->sentry, services.FileStorage().GetAbsolutePath("vorlith"));
}

// The returned function shares ownership of the text instead of capturing `this`, so it stays
// valid even if it outlives the component. It returns a copy that is made under the lock.
std::function<std::string()> ErrorLoggerInitializer::PlayerIdProvider() const {
    return [playerId = _playerId] { return playerId->Get([](const std::string& id) { return id; }); };
}

}  // namespace framework
