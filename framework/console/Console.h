#pragma once

#include "framework/console/CommandsGatherer.h"
#include "framework/console/Shell.h"

namespace framework {

/// Creates and connects the parts of a console.
class Console {
public:
    /// The arguments must outlive the console. `fileStorage` may be null.
    Console(ILogger& logger, IConsoleOutput& consoleOutput, IFileStorage* fileStorage)
        : _logger(logger.GetWrapper("CONSOLE")),
          _commandsGatherer(*_logger),
          _shell(
              std::make_shared<framework::Shell>(*_logger, _commandsGatherer, consoleOutput, fileStorage)) {}

    /// Keep only weak pointers to the shell: it must not outlive the console.
    const std::shared_ptr<framework::Shell>& Shell() const { return _shell; }

private:
    const std::unique_ptr<ILogger> _logger;
    CommandsGatherer _commandsGatherer;
    const std::shared_ptr<framework::Shell> _shell;
};

}  // namespace framework
