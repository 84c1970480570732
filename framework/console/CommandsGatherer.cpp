/*
 * Keeps commands by name and, in a separate table, aliases that lead to those names. A search by
 * prefix goes through one sorted list of both kinds of key and turns each alias back into its
 * command. Additions that are refused only log a warning and change nothing.
 */
#include "framework/console/CommandsGatherer.h"

#include <algorithm>

namespace framework {

void CommandsGatherer::AddCommand(CommandPtr command) {
    if (!command) return _logger->Warning("trying to add null command");
    const std::string& name = command->Name();
    if (name.empty()) return _logger->Warning("trying to add command without name");
    if (_commands.contains(name))
        return _logger->Warning("trying to add command with name that already exists, neglecting", {name});
    // `name` refers to a string inside the command. Moving the pointer doesn't move the command,
    // so the reference stays valid.
    _commands.emplace(name, std::move(command));
    _sortedKeys.reset();
}

void CommandsGatherer::AddCommands(std::span<const CommandPtr> commands) {
    for (const CommandPtr& command : commands) AddCommand(command);
}

std::vector<CommandPtr> CommandsGatherer::GetCommandStartingWith(std::string_view name) {
    std::vector<CommandPtr> found;
    // Every key starts with an empty string, so without this check an empty name would find all
    // commands.
    if (name.empty()) return found;
    const std::vector<std::string>& keys = SortedKeys();
    // Keys with the same start are neighbours in the sorted list. With "audio.info", "audio.music"
    // and "help", a search for "audio." begins at the first key and stops at "help".
    for (auto key = std::ranges::lower_bound(keys, name); key != keys.end() && key->starts_with(name);
         ++key) {
        const std::string* const aliased = _aliases.Find(*key);
        // `at` finds a command for each key, because `AddAlias` accepts only names of existing
        // commands and commands are never removed.
        const CommandPtr& command = _commands.at(aliased ? *aliased : *key);
        // A command can match by its name and by several aliases, but it is returned once, at the
        // place of its first matching key.
        if (std::ranges::find(found, command) == found.end()) found.push_back(command);
    }
    return found;
}

std::vector<CommandPtr> CommandsGatherer::GetAllCommands() const {
    std::vector<CommandPtr> commands;
    for (const auto& [name, command] : _commands) commands.push_back(command);
    return commands;
}

// The command must be added before its alias. An alias that is already taken keeps its first
// command.
void CommandsGatherer::AddAlias(const std::string& commandName, const std::string& alias) {
    const char* problem = nullptr;
    if (commandName.empty() || alias.empty())
        problem = "wrong command alias data";
    else if (_aliases.Contains(alias))
        problem = "command alias already exists";
    else if (!_commands.contains(commandName))
        problem = "cannot add alias to not existing command";
    if (problem) return _logger->Warning(problem, {"command: " + commandName, "alias: " + alias});
    _aliases.Set(alias, commandName);
}

bool CommandsGatherer::IsAlias(std::string_view commandName, std::string_view alias) const {
    const std::string* const aliased = _aliases.Find(alias);
    return aliased && *aliased == commandName;
}

const std::vector<std::string>& CommandsGatherer::SortedKeys() {
    if (!_sortedKeys) {
        _sortedKeys.emplace();
        for (const auto& [name, command] : _commands) _sortedKeys->push_back(name);
        for (const auto& [alias, name] : _aliases) _sortedKeys->push_back(alias);
        // The names come first and the aliases after them, so the joined list needs sorting before
        // `lower_bound` can search it.
        std::ranges::sort(*_sortedKeys);
    }
    return *_sortedKeys;
}

}  // namespace framework
