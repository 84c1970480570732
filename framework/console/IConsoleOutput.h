#pragma once

#include <string_view>

#include "framework/core/Priority.h"

namespace framework {

/// Receives the text that a console prints.
class IConsoleOutput {
public:
    virtual ~IConsoleOutput() = default;

    virtual void Print(Priority priority, std::string_view output) = 0;
};

}  // namespace framework
