#pragma once

#include "framework/core/IDispatcher.h"
#include "framework/core/ILogViewer.h"

namespace framework {

/// Shows the log in the engine's console. All lines are sent there by the main thread.
class EngineConsoleLogViewer final : public ILogViewer {
public:
    explicit EngineConsoleLogViewer(IDispatcher& dispatcher) : _dispatcher(dispatcher) {}

    void Print(bool isVerboseMode, const std::shared_ptr<const LogData>& line,
               const engine::Object* context) override;

private:
    IDispatcher& _dispatcher;
};

}  // namespace framework
