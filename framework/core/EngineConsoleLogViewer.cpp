#include "framework/core/EngineConsoleLogViewer.h"

#include <string>

#include "engine/core/Log.h"
#include "engine/core/Ref.h"
#include "framework/core/Logger.h"

namespace framework {
namespace {

engine::LogKind GetKind(Priority priority) {
    switch (priority) {
        case Priority::Warning:
            return engine::LogKind::Warning;
        case Priority::Error:
            return engine::LogKind::Error;
        case Priority::Exception:
            return engine::LogKind::Exception;
        default:
            return engine::LogKind::Log;
    }
}

}  // namespace

void EngineConsoleLogViewer::Print(bool isVerboseMode, const std::shared_ptr<const LogData>& line,
                                   const engine::Object* context) {
    if (!isVerboseMode && line->Priority() < Priority::Warning) return;
    _dispatcher.TryExecuteOnMainThreadAsync([line, object = engine::Ref<const engine::Object>(context)] {
        // The console adds line breaks itself, so leave out the last one.
        const std::string_view text(line->Message().data(), line->Message().size() - 1);
        engine::log::Write(GetKind(line->Priority()), std::string(Logger::LOOP_GUARD_PREFIX).append(text),
                           object.Get());
    });
}

}  // namespace framework
