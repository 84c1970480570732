#pragma once

#include "framework/console/ICommandGatherer.h"
#include "framework/console/IHistory.h"
#include "framework/core/Priority.h"

namespace framework {

/// Runs what developers type.
class IShell {
public:
    virtual ~IShell() = default;

    /// What comes of it is printed.
    virtual void Execute(std::string_view command) = 0;
    /// The line with its command's name written out, as far as it is clear.
    virtual std::string AutoComplete(std::string_view command) = 0;
    /// The line as others may see it: without login tokens and the like.
    virtual std::string MaskSecrets(std::string_view command) = 0;

    virtual IHistory& History() = 0;
    virtual ICommandGatherer& CommandGatherer() = 0;
    virtual void Print(Priority priority, std::string_view message) = 0;
};

}  // namespace framework
