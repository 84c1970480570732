#pragma once

#include <mutex>
#include <string>

#include "engine/core/CallStack.h"
#include "framework/core/Priority.h"

namespace framework {

/// One entry of the log, as it is written to the file. It may consist of several lines.
class LogData {
public:
    /// `stack` is written below the line.
    LogData(framework::Priority priority, std::string line, engine::CallStack stack);

    framework::Priority Priority() const { return _priority; }
    /// Returns the line and its call stack. The first call looks up the names of the functions in the stack.
    /// That is slow, so logging itself doesn't do it.
    const std::string& Message() const;

private:
    const framework::Priority _priority;
    const engine::CallStack _stack;
    mutable std::once_flag _isNamed;
    mutable std::string _message;
};

}  // namespace framework
