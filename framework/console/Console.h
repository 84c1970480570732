#pragma once

#include "framework/console/CommandsGatherer.h"
#include "framework/console/Shell.h"

namespace framework {

/// Puts the parts of a console together.
class Console {
public:
    /// All that is given has to live as long; the file storage may be missing.
    Console(ILogger& logger, IConsoleOutput& consoleOutput, IFileStorage* fileStorage)
        : _logger(logger.GetWrapper("CONSOLE")),
          _commandsGatherer(*_logger),
          _shell(
              std::make_shared<framework::Shell>(*_logger, _commandsGatherer, consoleOutput, fileStorage)) {}

    /// Others may only look at it weakly: it ends with the console.
    const std::shared_ptr<framework::Shell>& Shell() const { return _shell; }

private:
    const std::unique_ptr<ILogger> _logger;
    CommandsGatherer _commandsGatherer;
    const std::shared_ptr<framework::Shell> _shell;
};

}  // namespace framework
