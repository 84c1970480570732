#pragma once

#include <memory>

#include "framework/core/ILogger.h"
#include "platform/websocket/TransportLog.h"

namespace framework {

/// Brings what the transport says into the log.
class TransportLogWrapper final : public platform::ITransportLogger {
public:
    /// The first logger stays for as long as somebody keeps what this answers; the level is set in any case.
    static std::shared_ptr<platform::ITransportLogger> Install(ILogger& logger, platform::LogLevel level);

    explicit TransportLogWrapper(ILogger& logger) : _logger(logger.GetWrapper("WEBSOCKET")) {}

    platform::LogLevel Level() const override { return _level; }
    void SetLevel(platform::LogLevel level) override { _level = level; }
    void Write(platform::LogLevel level, std::string_view division, std::string_view message) override;

private:
    const std::unique_ptr<ILogger> _logger;
    platform::LogLevel _level = platform::LogLevel::Warning;
};

}  // namespace framework
