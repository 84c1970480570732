#include "framework/core/EngineLogsConnector.h"

#include <algorithm>
#include <utility>

#include "framework/core/StringExtensions.h"

namespace framework {
namespace {

Priority ConvertPriority(engine::LogKind kind) {
    switch (kind) {
        case engine::LogKind::Error:
        case engine::LogKind::Assert:
            return Priority::Error;
        case engine::LogKind::Log:
            return Priority::Info;
        case engine::LogKind::Exception:
            return Priority::Exception;
        case engine::LogKind::Warning:
            break;
    }
    return Priority::Warning;
}

}  // namespace

EngineLogsConnector::EngineLogsConnector(ILogPrinter& logger)
    : _logger(logger),
      _mainThreadListener(engine::log::AddMainThreadListener(
          [this](const auto& message) { ApplicationOnLogMessageReceived(message); })),
      _otherThreadsListener(engine::log::AddOtherThreadsListener(
          [this](const auto& message) { ApplicationOnLogMessageReceivedThreaded(message); })) {}

EngineLogsConnector::~EngineLogsConnector() {
    engine::log::RemoveListener(_otherThreadsListener);
    engine::log::RemoveListener(_mainThreadListener);
}

void EngineLogsConnector::SetErrorsToHideCallStack(std::vector<std::string> errorsToHideCallStack) {
    _errorsToHideCallStack.Invoke([&](auto& errors) { errors = std::move(errorsToHideCallStack); });
}

void EngineLogsConnector::ApplicationOnLogMessageReceived(const engine::log::Message& message) {
    const Priority priority = ConvertPriority(message.kind);
    if (priority != Priority::Exception) return _logger.PrintMessage(priority, message.text, message.context);
    if (!ShouldHideCallStack(message.text))
        return _logger.PrintMessage(priority, message.text, message.context, message.stack);
    _logger.PrintMessage(Priority::Info, "EXCEPTION INFO: hidden stacktrace", {}, message.stack);
    _logger.PrintMessage(priority, message.text, message.context);
}

void EngineLogsConnector::ApplicationOnLogMessageReceivedThreaded(const engine::log::Message& message) {
    if (message.kind == engine::LogKind::Exception || message.kind == engine::LogKind::Assert)
        ApplicationOnLogMessageReceived(message);
}

bool EngineLogsConnector::ShouldHideCallStack(std::string_view message) const {
    return _errorsToHideCallStack.Get([message](const auto& errors) {
        return std::ranges::any_of(errors, [message](const auto& error) {
            return StringExtensions::EqualsIgnoringCase(error, message);
        });
    });
}

}  // namespace framework
