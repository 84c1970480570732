#pragma once

#include "framework/console/ICommandGatherer.h"

namespace framework::HelpGenerator {

/// Describes a command and all its arguments.
std::string Generate(const ICommand& command, const ICommandGatherer::Aliases& aliases);
/// Describes each command in one line.
std::string Generate(std::span<const CommandPtr> commands, const ICommandGatherer::Aliases& aliases);

}  // namespace framework::HelpGenerator
