#pragma once

#include <mutex>
#include <string>

#include "engine/core/CallStack.h"
#include "framework/core/Priority.h"

namespace framework {

/// One entry of the log, exactly as it is written to the file. It may consist of several lines.
class LogData {
public:
    /// `stack` is written below the line.
    LogData(framework::Priority priority, std::string line, engine::CallStack stack);

    framework::Priority Priority() const { return _priority; }
    /// Returns the line and its call stack. The first call takes longer, because it looks up the names of the
    /// functions in the stack. This keeps logging itself fast, and unused lines need no lookup.
    const std::string& Message() const;

private:
    const framework::Priority _priority;
    const engine::CallStack _stack;
    mutable std::once_flag _isNamed;
    mutable std::string _message;
};

}  // namespace framework
