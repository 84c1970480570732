/*
 * Keeps one shared logger by weak reference and passes on messages that reach its level; without a
 * living logger, `Write` does nothing and callers needn't check.
 */
#include "platform/websocket/TransportLog.h"

namespace platform::TransportLog {
namespace {

std::weak_ptr<ITransportLogger> _current;

}  // namespace

void SetLogger(const std::shared_ptr<ITransportLogger>& logger) {
    _current = logger;
}

std::shared_ptr<ITransportLogger> Logger() {
    return _current.lock();
}

void Write(LogLevel level, std::string_view division, std::string_view message) {
    if (const auto logger = Logger(); logger && level >= logger->Level())
        logger->Write(level, division, message);
}

}  // namespace platform::TransportLog
