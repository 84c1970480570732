#pragma once

#include "framework/console/ICommandGatherer.h"

/// Describes commands to those who type them.
namespace framework::HelpGenerator {

/// With all arguments.
std::string Generate(const ICommand& command, const ICommandGatherer::Aliases& aliases);
/// A line for each.
std::string Generate(std::span<const CommandPtr> commands, const ICommandGatherer::Aliases& aliases);

}  // namespace framework::HelpGenerator
