#pragma once

#include "framework/console/ICommandGatherer.h"
#include "framework/console/IHistory.h"
#include "framework/core/Priority.h"

namespace framework {

/// Runs the commands that developers type.
class IShell {
public:
    virtual ~IShell() = default;

    /// Runs a typed line and prints the result.
    virtual void Execute(std::string_view command) = 0;
    /// Completes the command's name in a typed line, and returns the line. If several commands match, prints
    /// their names and returns only the beginning that they share.
    virtual std::string AutoComplete(std::string_view command) = 0;
    /// Returns a typed line in which secrets such as login tokens are masked.
    virtual std::string MaskSecrets(std::string_view command) = 0;

    virtual IHistory& History() = 0;
    virtual ICommandGatherer& CommandGatherer() = 0;
    virtual void Print(Priority priority, std::string_view message) = 0;
};

}  // namespace framework
