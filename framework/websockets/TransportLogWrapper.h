#pragma once

#include <memory>

#include "framework/core/ILogger.h"
#include "platform/websocket/TransportLog.h"

namespace framework {

/// Writes the log messages of the WebSocket transport to the game's log.
class TransportLogWrapper final : public platform::ITransportLogger {
public:
    /// Sets the level of the transport's logger and returns the logger. Creates it if there is none; it
    /// exists only as long as a caller keeps the returned pointer.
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
