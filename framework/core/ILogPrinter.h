#pragma once

#include <string_view>

#include "engine/core/CallStack.h"
#include "framework/core/Priority.h"

namespace framework {

/// Writes messages from the engine's console to the log, without sending them back to the console.
class ILogPrinter {
public:
    virtual ~ILogPrinter() = default;

    /// Writes `context` as a separate line before the message.
    virtual void PrintMessage(Priority priority, std::string_view message, std::string_view context = {},
                              const engine::CallStack& stack = {}) = 0;
};

}  // namespace framework
