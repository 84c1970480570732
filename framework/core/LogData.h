#pragma once

#include <mutex>
#include <string>

#include "engine/core/CallStack.h"
#include "framework/core/Priority.h"

namespace framework {

/// One line of the log, complete as it stands in the file. It may span several when its text does.
class LogData {
public:
    /// A call stack follows the line.
    LogData(framework::Priority priority, std::string line, engine::CallStack stack);

    framework::Priority Priority() const { return _priority; }
    /// Who asks first waits until the calls of the stack have their names: they are not looked up for nobody,
    /// nor by the thread that logs.
    const std::string& Message() const;

private:
    const framework::Priority _priority;
    const engine::CallStack _stack;
    mutable std::once_flag _isNamed;
    mutable std::string _message;
};

}  // namespace framework
