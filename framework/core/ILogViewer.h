#pragma once

#include <memory>

#include "framework/core/LogData.h"

namespace engine {
class Object;
}

namespace framework {

/// Shows the log while the app is running.
class ILogViewer {
public:
    virtual ~ILogViewer() = default;

    /// Shows a line; may be called on any thread. Without `isVerboseMode`, shows only warnings and errors.
    virtual void Print(bool isVerboseMode, const std::shared_ptr<const LogData>& line,
                       const engine::Object* context) = 0;
};

}  // namespace framework
