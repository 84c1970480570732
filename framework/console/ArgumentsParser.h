#pragma once

#include "framework/console/ICommand.h"

namespace framework::ArgumentsParser {

/// Converts typed words into the argument values that a command expects. Returns false if they don't match
/// its parameters; `error` then says why.
bool Parse(std::span<const std::string> args, std::span<const CommandArg> argsDefinition,
           std::vector<Json>& parsed, std::string& error);

}  // namespace framework::ArgumentsParser
