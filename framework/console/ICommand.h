#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "framework/core/Json.h"

namespace framework {

/// One word that a command takes.
struct CommandArg {
    std::string name;
    std::string description;
    bool isRequired = true;
    /// Makes a value of the word; null when it doesn't fit. Without it any word will do.
    Json (*convert)(const Json& word) = nullptr;
};

/// What developers can run by typing its name.
class ICommand {
public:
    /// What a command has to say; nothing is not the same as an empty line.
    using Result = std::optional<std::string>;

    virtual ~ICommand() = default;

    /// With all its prefixes, such as "game.reconnect".
    virtual const std::string& Name() const = 0;
    virtual const std::string& Description() const = 0;
    virtual const std::vector<CommandArg>& Arguments() const = 0;
    /// Optional arguments at the end may be left out.
    virtual Result Execute(std::span<const Json> args) const = 0;
};

}  // namespace framework
