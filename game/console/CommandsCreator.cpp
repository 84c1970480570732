/*
 * Fills a console with commands from two sources that become ready at different times. The
 * client's commands are collected on a background thread and added on the main thread. The
 * server's commands come through a handler that `Create` registers with `serverActions`, which
 * calls it with the server's description. Both paths hold the shell only weakly and look it up
 * again when they need it.
 */
#include "game/console/CommandsCreator.h"

#include "framework/core/Converter.h"
#include "framework/core/Format.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"
#include "game/actions/Game.h"
#include "game/console/GameCommands.h"
#include "game/console/RequestCommands.h"
#include "game/console/SeverCommandResponseConnector.h"

namespace game {

using framework::CommandArg;
using framework::CommandPtr;
using framework::IShell;
using framework::Json;
using framework::Priority;
using framework::SafeFormat;

namespace {

// A missing value and one that can't be converted both give an empty text, so callers can pass the
// result of a lookup unchecked.
std::string AsText(const Json* value) {
    return value ? framework::Converter::ToText(*value).value_or("") : "";
}

std::vector<CommandArg> ServerArguments(const Json* descriptions) {
    std::vector<CommandArg> arguments;
    if (!descriptions) return arguments;
    for (const Json& description : descriptions->Items())
        arguments.push_back(
            {.name = SafeFormat("arg{0}", arguments.size()), .description = AsText(&description)});
    return arguments;
}

void RunServerCommand(Gameplay& gameplay, const std::string& name, std::span<const Json> values) {
    // For example, `setgems` with the value 50 is sent as ".setgems 50".
    std::string line = "." + name;
    for (const Json& value : values) line += " " + AsText(&value);
    gameplay.serverActions.ExecuteServerCommand(line, [&gameplay, name](bool success) {
        const auto& console = gameplay.GetGame().DataWarehouse().Data().console;
        // After a successful `login` command the game has to start again for the other player. The
        // request's success isn't enough: the response text must contain "success" as well. `name`
        // has no leading dot here.
        const bool isOtherPlayer = success && name == "login" && console &&
                                   console->response.value_or("").find("success") != std::string::npos;
        if (isOtherPlayer) gameplay.gameActions.Restart();
    });
}

void AddClientCommands(IShell& shell, std::span<const CommandPtr> commands) {
    shell.CommandGatherer().AddCommands(commands);
    shell.Print(Priority::Info,
                SafeFormat("{0} client commands added", shell.CommandGatherer().GetAllCommands().size()));
}

}  // namespace

void CommandsCreator::Create(Gameplay& gameplay, const std::shared_ptr<IShell>& shell,
                             FindCommands clientCommands) {
    shell->Print(Priority::Info, "collecting client commands, please wait...");
    const std::weak_ptr<IShell> shellReference = shell;
    const auto find = [shellReference, clientCommands = std::move(clientCommands)](
                          framework::IDispatcher& dispatcher, framework::IThreadRun&) {
        // Runs on the background thread, so it only collects. `clientCommands` must not be empty,
        // since calling an empty `std::function` throws.
        std::vector<CommandPtr> commands = GameCommands();
        for (const auto& more : {clientCommands(), RequestCommands()})
            commands.insert(commands.end(), more.begin(), more.end());
        dispatcher.TryExecuteOnMainThreadAsync([shellReference, commands = std::move(commands)] {
            // The shell may have been destroyed since the search began. The commands are dropped
            // then.
            if (const auto living = shellReference.lock()) AddClientCommands(*living, commands);
        });
    };
    framework::ServiceLocator& services = *framework::Services::Core();
    services.BackgroundWorker().TryExecuteOnBackgroundThread(find, "find shell commands");

    // The handler owns `output`, so the connector lives until the handler is called again or
    // destroyed. `gameplay` is captured by reference and has to outlive it.
    gameplay.serverActions.SetCommandsHandler(
        [&gameplay, &services, shellReference,
         output = std::shared_ptr<SeverCommandResponseConnector>()](const framework::Text& help) mutable {
            AddServerCommands(gameplay, shellReference.lock().get(), help.value_or(""));
            output = std::make_shared<SeverCommandResponseConnector>(shellReference, services.EventsHub());
        });
}

void CommandsCreator::AddServerCommands(Gameplay& gameplay, IShell* shell, const std::string& help) {
    framework::Logger& logger = *framework::Services::Log();
    const std::optional<Json> commands = framework::Deserialize(help, Json::Kind::Object);
    // The text is checked before the shell, so an unreadable description is logged even if the
    // shell is gone.
    if (!commands) return logger.Warning("cannot parse server commands help", {help});
    if (!shell) return logger.Warning("game shell is missing");
    for (const auto& [name, value] : commands->Members())
        shell->CommandGatherer().AddCommand(std::make_shared<framework::Command>(
            "." + name, AsText(value.Find("desc")), ServerArguments(value.Find("args")),
            [&gameplay, name](std::span<const Json> values) {
                RunServerCommand(gameplay, name, values);
                // The command itself returns nothing, because the server's answer arrives only
                // later.
                return std::nullopt;
            }));
    shell->Print(Priority::Info, SafeFormat("{0} server commands added", commands->Members().size()));
}

}  // namespace game
