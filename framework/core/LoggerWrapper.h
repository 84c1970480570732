/*
 * Declares a logger that adds a name to messages and leaves all output to the logger it refers to.
 * Wrappers made from a wrapper refer to that same logger and carry the combined prefix, so they
 * don't depend on each other's lifetime.
 */
#pragma once

#include <string>

#include "framework/core/ILogger.h"

namespace framework {

/// Puts a name in front of each message. Exceptions are logged unchanged.
class LoggerWrapper final : public ILogger {
public:
    LoggerWrapper(ILogger& logger, std::string_view name, std::string_view outerPrefix = {});

    using ILogger::Error;
    using ILogger::Exception;
    using ILogger::Warning;
    void Info(std::string_view text, const engine::Object* context) override;
    void Warning(std::string_view text, const engine::Object* context,
                 const std::vector<std::string>& additionalInfo) override;
    void Error(std::string_view text, const engine::Object* context,
               const std::vector<std::string>& additionalInfo) override;
    void Exception(const std::exception_ptr& e, const engine::Object* context,
                   const std::vector<std::string>& additionalInfo) override;
    std::unique_ptr<ILogger> GetWrapper(std::string_view name) override;

private:
    // Not owned: it must outlive this wrapper and all wrappers made from it.
    ILogger& _logger;
    const std::string _prefix;
};

}  // namespace framework
