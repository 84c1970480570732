#pragma once

#include "framework/console/History.h"
#include "framework/console/IConsoleOutput.h"
#include "framework/console/IShell.h"
#include "framework/core/ILogger.h"

namespace framework {

class IFileStorage;

/// Runs a command only by its full name or alias. If several commands start with the typed name, prints their
/// names instead, even if it is the full name of one of them.
class Shell final : public IShell {
public:
    /// The arguments must outlive the shell. If `fileStorage` is null, the history is lost at the end of the
    /// run.
    Shell(ILogger& logger, ICommandGatherer& commandGatherer, IConsoleOutput& consoleOutput,
          IFileStorage* fileStorage);

    void Execute(std::string_view command) override;
    std::string AutoComplete(std::string_view command) override;
    std::string MaskSecrets(std::string_view command) override;

    IHistory& History() override { return _history; }
    ICommandGatherer& CommandGatherer() override { return _commandGatherer; }
    void Print(Priority priority, std::string_view message) override {
        _consoleOutput.Print(priority, message);
    }

private:
    struct Line {
        /// The command's name, then its arguments.
        std::vector<std::string> words;
        std::vector<CommandPtr> found;
    };

    Line Read(std::string_view text);
    /// Replaces the secrets that it finds in a command line with `by`, and registers them so that the log
    /// hides them too, unless they are very short. Other registered secrets become "***".
    std::string ReplaceSecrets(std::string_view text, std::string_view by);
    void Run(const ICommand& command, std::span<const std::string> words);
    void PrintHelp(const std::string& command);
    void PrintSearch(const std::string& search);

    const std::unique_ptr<ILogger> _logger;
    ICommandGatherer& _commandGatherer;
    IConsoleOutput& _consoleOutput;
    framework::History _history;
};

}  // namespace framework
