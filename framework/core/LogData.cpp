/*
 * Appends the stack's text to the message once, on first use; threads that call meanwhile wait for
 * it.
 */
#include "framework/core/LogData.h"

#include <utility>

namespace framework {

LogData::LogData(framework::Priority priority, std::string line, engine::CallStack stack)
    : _priority(priority), _stack(std::move(stack)), _message(std::move(line) + "\n") {}

const std::string& LogData::Message() const {
    std::call_once(_isNamed, [this] { _message += _stack.ToText(); });
    return _message;
}

}  // namespace framework
