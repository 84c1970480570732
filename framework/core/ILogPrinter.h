#pragma once

#include <string_view>

#include "engine/core/CallStack.h"
#include "framework/core/Priority.h"

namespace framework {

/// Takes messages that come from the engine's console: they go to the log, but not back there.
class ILogPrinter {
public:
    virtual ~ILogPrinter() = default;

    /// The context gets a line of its own ahead of the message.
    virtual void PrintMessage(Priority priority, std::string_view message, std::string_view context = {},
                              const engine::CallStack& stack = {}) = 0;
};

}  // namespace framework
