/*
 * Forwards each call to another logger, with a fixed prefix in front of the text. The prefix is
 * built once, in the constructor, and nested wrappers join theirs there, so a message passes
 * through a single wrapper however deep the nesting is.
 */
#include "framework/core/LoggerWrapper.h"

namespace framework {

// With the outer prefix "[NET] " and the name "HTTP", the prefix is "[NET] [HTTP] ". The trailing
// space separates it from the text.
LoggerWrapper::LoggerWrapper(ILogger& logger, std::string_view name, std::string_view outerPrefix)
    : _logger(logger), _prefix(std::string(outerPrefix) + "[" + std::string(name) + "] ") {}

void LoggerWrapper::Info(std::string_view text, const engine::Object* context) {
    _logger.Info(_prefix + std::string(text), context);
}

void LoggerWrapper::Warning(std::string_view text, const engine::Object* context,
                            const std::vector<std::string>& additionalInfo) {
    _logger.Warning(_prefix + std::string(text), context, additionalInfo);
}

void LoggerWrapper::Error(std::string_view text, const engine::Object* context,
                          const std::vector<std::string>& additionalInfo) {
    _logger.Error(_prefix + std::string(text), context, additionalInfo);
}

void LoggerWrapper::Exception(const std::exception_ptr& e, const engine::Object* context,
                              const std::vector<std::string>& additionalInfo) {
    // An exception is passed on as an object, without a text that could take the prefix.
    _logger.Exception(e, context, additionalInfo);
}

std::unique_ptr<ILogger> LoggerWrapper::GetWrapper(std::string_view name) {
    // Wraps the root logger, not this wrapper, which may be destroyed before the new one.
    return std::make_unique<LoggerWrapper>(_logger, name, _prefix);
}

}  // namespace framework
