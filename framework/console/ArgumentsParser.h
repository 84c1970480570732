#pragma once

#include "framework/console/ICommand.h"

namespace framework::ArgumentsParser {

/// Turns words into the values that a command wants, one for each word. False when they don't fit; `error`
/// then says why.
bool Parse(std::span<const std::string> args, std::span<const CommandArg> argsDefinition,
           std::vector<Json>& parsed, std::string& error);

}  // namespace framework::ArgumentsParser
