#pragma once

#include "framework/console/Command.h"
#include "framework/core/OrderedMap.h"

namespace framework {

/// All commands of a console. For the main thread only.
class ICommandGatherer {
public:
    /// Maps aliases to the full names of their commands.
    using Aliases = OrderedMap<std::string, std::string>;

    virtual ~ICommandGatherer() = default;

    /// Ignores a command, with a warning, if another one has the same name.
    virtual void AddCommand(CommandPtr command) = 0;
    virtual void AddCommands(std::span<const CommandPtr> commands) = 0;
    /// Returns the commands with a name or alias that starts with `name`. An empty `name` finds nothing.
    virtual std::vector<CommandPtr> GetCommandStartingWith(std::string_view name) = 0;
    /// Returns the commands sorted by name.
    virtual std::vector<CommandPtr> GetAllCommands() const = 0;
    virtual const Aliases& GetAllAliases() const = 0;
    virtual void AddAlias(const std::string& commandName, const std::string& alias) = 0;
    virtual bool IsAlias(std::string_view commandName, std::string_view alias) const = 0;
};

}  // namespace framework
