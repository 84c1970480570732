/*
 * Turns the table of request types into console commands. Each command takes the arguments that
 * the request's parameters describe, builds the network message from their values and hands it to
 * the game's client. A request type that is added to the table gets its command without a change
 * here.
 */
#include "game/console/RequestCommands.h"

#include <stdexcept>

#include "framework/core/FindService.h"
#include "framework/core/StringExtensions.h"
#include "game/actions/Game.h"
#include "game/network/Requests.h"

namespace game {
namespace {

std::string BaseName(const RequestType& request) {
    constexpr std::string_view SUFFIX = "_message";
    std::string name = framework::StringExtensions::ToUnderscore(request.Name());
    // Repeats until no suffix is left, wherever it stands: "open_chest_message" becomes
    // "open_chest". Each pass shortens the name, so the loop ends.
    for (std::size_t at; (at = name.find(SUFFIX)) != std::string::npos;) name.erase(at, SUFFIX.size());
    return name;
}

std::vector<framework::CommandArg> Arguments(const RequestType& request) {
    std::vector<framework::CommandArg> arguments;
    // A parameter without a converter gets no argument, so it can't be set from the console.
    for (const RequestParameter& parameter : request.Parameters())
        if (parameter.convert)
            arguments.push_back({.name = std::string(parameter.key),
                                 .description = {},
                                 .isRequired = !parameter.hasDefault,
                                 .convert = parameter.convert});
    return arguments;
}

framework::ICommand::Result Send(const RequestType& request, std::span<const framework::Json> values) {
    // Created before the game is looked up, so unusable values throw even when no game is running.
    std::optional<NetworkMessage> message = request.TryCreate(values);
    if (!message) throw std::invalid_argument("cannot create " + std::string(request.Name()));
    const auto* const gameplay = framework::FindService<Gameplay>();
    if (!gameplay) return "False";
    gameplay->GetGame().NetworkClient().SendMessage(std::move(*message));
    return "True";
}

}  // namespace

std::vector<framework::CommandPtr> RequestCommands() {
    std::vector<framework::CommandPtr> commands;
    for (const RequestType* const request : RequestType::All()) {
        const std::string name = BaseName(*request);
        // The lambda keeps the pointer, so the request types must outlive the commands.
        commands.push_back(std::make_shared<framework::Command>(
            "m." + name, "(auto generated) " + name + " network message", Arguments(*request),
            [request](std::span<const framework::Json> values) { return Send(*request, values); }));
    }
    return commands;
}

}  // namespace game
