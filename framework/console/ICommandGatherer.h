#pragma once

#include "framework/console/Command.h"
#include "framework/core/OrderedMap.h"

namespace framework {

/// All commands there are. For the main thread.
class ICommandGatherer {
public:
    /// The full name of a command by its alias.
    using Aliases = OrderedMap<std::string, std::string>;

    virtual ~ICommandGatherer() = default;

    /// The first command with a name keeps it.
    virtual void AddCommand(CommandPtr command) = 0;
    virtual void AddCommands(std::span<const CommandPtr> commands) = 0;
    /// Those whose name or alias starts so, which includes one that is called just that. None for no name.
    virtual std::vector<CommandPtr> GetCommandStartingWith(std::string_view name) = 0;
    /// By name.
    virtual std::vector<CommandPtr> GetAllCommands() const = 0;
    virtual const Aliases& GetAllAliases() const = 0;
    virtual void AddAlias(const std::string& commandName, const std::string& alias) = 0;
    virtual bool IsAlias(std::string_view commandName, std::string_view alias) const = 0;
};

}  // namespace framework
