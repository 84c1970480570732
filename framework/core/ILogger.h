#pragma once

#include <exception>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Object.h"

namespace framework {

/// Where every part of the client writes what happens to it. May be called on any thread and never throws.
///
/// `context` is the scene object that a message is about, for the main thread only; `additionalInfo` are
/// lines written ahead of it.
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

    /// A logger that puts "[name] " in front of every message. It must not outlive the root logger.
    virtual std::unique_ptr<ILogger> GetWrapper(std::string_view name) = 0;
};

}  // namespace framework
