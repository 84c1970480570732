#pragma once

#include <memory>
#include <string_view>

namespace platform {

/// How much the transport says: this and what is worse.
enum class LogLevel { All = 0, Information = 1, Warning = 2, Error = 3, Exception = 4, None = 5 };

/// Takes what the transport has to say about its own work, on the main thread.
class ITransportLogger {
public:
    virtual ~ITransportLogger() = default;

    virtual LogLevel Level() const = 0;
    virtual void SetLevel(LogLevel level) = 0;
    /// `division` is the part of the transport that speaks.
    virtual void Write(LogLevel level, std::string_view division, std::string_view message) = 0;
};

/// The place for the one logger that all connections share; used on the main thread.
namespace TransportLog {

void SetLogger(const std::shared_ptr<ITransportLogger>& logger);
/// Null when there is none or its owners are gone.
std::shared_ptr<ITransportLogger> Logger();
void Write(LogLevel level, std::string_view division, std::string_view message);

}  // namespace TransportLog
}  // namespace platform
