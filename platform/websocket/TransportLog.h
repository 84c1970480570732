#pragma once

#include <memory>
#include <string_view>

namespace platform {

/// The log level of the transport: messages of this level and more serious ones are logged.
enum class LogLevel { All = 0, Information = 1, Warning = 2, Error = 3, Exception = 4, None = 5 };

/// Receives the transport's log messages on the main thread.
class ITransportLogger {
public:
    virtual ~ITransportLogger() = default;

    virtual LogLevel Level() const = 0;
    virtual void SetLevel(LogLevel level) = 0;
    /// `division` is the part of the transport that the message is from.
    virtual void Write(LogLevel level, std::string_view division, std::string_view message) = 0;
};

/// Holds the logger that all connections share, without keeping it alive. Use it on the main thread.
namespace TransportLog {

void SetLogger(const std::shared_ptr<ITransportLogger>& logger);
/// Null if no logger was set or it has been destroyed.
std::shared_ptr<ITransportLogger> Logger();
void Write(LogLevel level, std::string_view division, std::string_view message);

}  // namespace TransportLog
}  // namespace platform
