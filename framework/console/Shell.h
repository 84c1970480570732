#pragma once

#include "framework/console/History.h"
#include "framework/console/IConsoleOutput.h"
#include "framework/console/IShell.h"
#include "framework/core/ILogger.h"

namespace framework {

class IFileStorage;

/// A line is a command's full name or alias and its arguments. Everything else is answered with what is wrong
/// about it, or with the names that begin so.
class Shell final : public IShell {
public:
    /// `consoleOutput` has to live as long. Without a file storage the history ends with the run.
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
        /// The first one is the name.
        std::vector<std::string> words;
        std::vector<CommandPtr> found;
    };

    Line Read(std::string_view text);
    /// From then on the log hides them too.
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
