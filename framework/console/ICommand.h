#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "framework/core/Json.h"

namespace framework {

struct CommandArg {
    std::string name;
    std::string description;
    bool isRequired = true;
    /// Converts a typed word to a value, or to null if the word isn't valid. Without this function every word
    /// is valid.
    Json (*convert)(const Json& word) = nullptr;
};

/// A command that developers can run by typing its name.
class ICommand {
public:
    /// The text that a command prints, if any. An empty string still prints an empty line.
    using Result = std::optional<std::string>;

    virtual ~ICommand() = default;

    /// The full name, such as "game.reconnect".
    virtual const std::string& Name() const = 0;
    virtual const std::string& Description() const = 0;
    virtual const std::vector<CommandArg>& Arguments() const = 0;
    /// `args` may be shorter than `Arguments` if the last ones are optional.
    virtual Result Execute(std::span<const Json> args) const = 0;
};

}  // namespace framework
