/*
 * Writes the help texts as plain strings. The help for one command and the list of all commands
 * share the same first line, so they show names and aliases alike.
 */
#include "framework/console/HelpGenerator.h"

#include "framework/core/Format.h"

namespace framework {
namespace {

// The table leads from alias to name, so all of it is searched for each command. A command "help"
// with the alias "h" gives "help, h - " and its description.
std::string FirstLine(const ICommand& command, const ICommandGatherer::Aliases& aliases) {
    std::string line = command.Name();
    for (const auto& [alias, name] : aliases)
        if (name == command.Name()) line += ", " + alias;
    return line + " - " + command.Description() + "\n";
}

}  // namespace

std::string HelpGenerator::Generate(const ICommand& command, const ICommandGatherer::Aliases& aliases) {
    std::string usage = "usage: " + command.Name();
    std::string arguments;
    for (const CommandArg& arg : command.Arguments()) {
        // A required `a` and an optional `b` give "usage: name a [b]".
        usage += arg.isRequired ? " " + arg.name : " [" + arg.name + "]";
        arguments +=
            "  " + arg.name + " - " + (arg.isRequired ? "" : "(optional)") + " " + arg.description + "\n";
    }
    return FirstLine(command, aliases) + usage + "\n" + arguments;
}

std::string HelpGenerator::Generate(std::span<const CommandPtr> commands,
                                    const ICommandGatherer::Aliases& aliases) {
    std::string text = SafeFormat("number of commands: {0}\n\n", commands.size());
    // The pointers must not be null. The lines keep the order of `commands`.
    for (const CommandPtr& command : commands) text += FirstLine(*command, aliases);
    return text;
}

}  // namespace framework
