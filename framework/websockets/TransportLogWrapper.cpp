/*
 * Routes the transport's log output into an `ILogger` and masks secrets on the way. While a logger
 * exists, `Install` reuses it and only changes its level, so the latest caller's level applies to
 * all.
 */
#include "framework/websockets/TransportLogWrapper.h"

#include "framework/core/Format.h"
#include "framework/core/SecretMask.h"

namespace framework {

std::shared_ptr<platform::ITransportLogger> TransportLogWrapper::Install(ILogger& logger,
                                                                         platform::LogLevel level) {
    std::shared_ptr<platform::ITransportLogger> current = platform::TransportLog::Logger();
    if (!current) {
        current = std::make_shared<TransportLogWrapper>(logger);
        platform::TransportLog::SetLogger(current);
    }
    current->SetLevel(level);
    return current;
}

void TransportLogWrapper::Write(platform::LogLevel level, std::string_view division,
                                std::string_view message) {
    // Mask the message before choosing a level, so that no branch writes it raw.
    const std::string text = SafeFormat("({0}) {1}", division, MaskSecrets(message));
    if (level >= platform::LogLevel::Error) return _logger->Error(text);
    if (level == platform::LogLevel::Warning) return _logger->Warning(text);
    _logger->Info(text);
}

}  // namespace framework
