#pragma once

#include <functional>

#include "engine/core/Ref.h"
#include "framework/console/IConsoleOutput.h"
#include "framework/core/ILogger.h"

namespace framework {

/// Prints to the console's window and to the log. Secrets are masked in both.
class ConsoleOutput final : public IConsoleOutput {
public:
    using Printer = std::function<void(Priority priority, const std::string& text)>;

    /// `printer` prints to the window. `window` itself is only used as the context of the lines in the log.
    ConsoleOutput(ILogger& logger, engine::Ref<engine::Object> window, Printer printer)
        : _logger(logger.GetWrapper("CONSOLE")), _window(std::move(window)), _printer(std::move(printer)) {}

    void Print(Priority priority, std::string_view output) override;

private:
    const std::unique_ptr<ILogger> _logger;
    const engine::Ref<engine::Object> _window;
    const Printer _printer;
};

}  // namespace framework
