#pragma once

#include <exception>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Object.h"

namespace framework {

/// The log for all parts of the client. It can be used on any thread and never throws.
///
/// `context` is the scene object that a message is about; use it only on the main thread. `additionalInfo`
/// contains lines that are written before the message.
class ILogger {
public:
    virtual ~ILogger() = default;

    virtual void Info(std::string_view text, const engine::Object* context = nullptr) = 0;
    virtual void Warning(std::string_view text, const engine::Object* context,
                         const std::vector<std::string>& additionalInfo = {}) = 0;
    virtual void Error(std::string_view text, const engine::Object* context,
                       const std::vector<std::string>& additionalInfo = {}) = 0;
    virtual void Exception(const std::exception_ptr& e, const engine::Object* context,
                           const std::vector<std::string>& additionalInfo = {}) = 0;

    void Warning(std::string_view text, const std::vector<std::string>& additionalInfo = {}) {
        Warning(text, nullptr, additionalInfo);
    }
    void Error(std::string_view text, const std::vector<std::string>& additionalInfo = {}) {
        Error(text, nullptr, additionalInfo);
    }
    void Exception(const std::exception_ptr& e, const std::vector<std::string>& additionalInfo = {}) {
        Exception(e, nullptr, additionalInfo);
    }

    /// Returns a logger that puts "[name] " in front of its messages. Exceptions are logged unchanged. The
    /// logger must not outlive the root logger.
    virtual std::unique_ptr<ILogger> GetWrapper(std::string_view name) = 0;
};

}  // namespace framework
