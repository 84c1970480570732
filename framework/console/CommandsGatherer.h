#pragma once

#include <map>

#include "framework/console/ICommandGatherer.h"
#include "framework/core/ILogger.h"

namespace framework {

class CommandsGatherer final : public ICommandGatherer {
public:
    explicit CommandsGatherer(ILogger& logger) : _logger(logger.GetWrapper("PARSER")) {}

    void AddCommand(CommandPtr command) override;
    void AddCommands(std::span<const CommandPtr> commands) override;
    std::vector<CommandPtr> GetCommandStartingWith(std::string_view name) override;
    std::vector<CommandPtr> GetAllCommands() const override;
    const Aliases& GetAllAliases() const override { return _aliases; }
    void AddAlias(const std::string& commandName, const std::string& alias) override;
    bool IsAlias(std::string_view commandName, std::string_view alias) const override;

private:
    const std::vector<std::string>& SortedKeys();

    const std::unique_ptr<ILogger> _logger;
    std::map<std::string, CommandPtr, std::less<>> _commands;
    Aliases _aliases;
    /// All command names and aliases in alphabetical order. Built by the first search and rebuilt only after
    /// a new command has been added, so a later alias isn't found until then.
    std::optional<std::vector<std::string>> _sortedKeys;
};

}  // namespace framework
