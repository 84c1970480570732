#pragma once

#include "framework/core/IDispatcher.h"
#include "framework/core/ILogViewer.h"

namespace framework {

/// Copies the game's log to the engine's log. The main thread writes all lines.
class EngineConsoleLogViewer final : public ILogViewer {
public:
    explicit EngineConsoleLogViewer(IDispatcher& dispatcher) : _dispatcher(dispatcher) {}

    void Print(bool isVerboseMode, const std::shared_ptr<const LogData>& line,
               const engine::Object* context) override;

private:
    IDispatcher& _dispatcher;
};

}  // namespace framework
