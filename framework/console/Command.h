/*
 * Builds a command from plain values and a function, so that a new command needs no class of its
 * own. The fields never change after construction, and `CommandPtr` shares the command as const.
 */
#pragma once

#include <functional>
#include <memory>

#include "framework/console/ICommand.h"

namespace framework {

class Command final : public ICommand {
public:
    using Delegate = std::function<Result(std::span<const Json> args)>;

    Command(std::string name, std::string description, std::vector<CommandArg> arguments, Delegate execute)
        : _name(std::move(name)),
          _description(std::move(description)),
          _arguments(std::move(arguments)),
          _execute(std::move(execute)) {}

    const std::string& Name() const override { return _name; }
    const std::string& Description() const override { return _description; }
    const std::vector<CommandArg>& Arguments() const override { return _arguments; }
    // Passes the arguments on unchecked, so they must already fit `_arguments`. Without a function
    // it returns no result.
    Result Execute(std::span<const Json> args) const override {
        return _execute ? _execute(args) : std::nullopt;
    }

private:
    const std::string _name;
    const std::string _description;
    const std::vector<CommandArg> _arguments;
    const Delegate _execute;
};

using CommandPtr = std::shared_ptr<const ICommand>;

}  // namespace framework
