#pragma once

#include <memory>

#include "framework/core/LogData.h"

namespace engine {
class Object;
}

namespace framework {

/// Shows the log while the app runs.
class ILogViewer {
public:
    virtual ~ILogViewer() = default;

    /// On any thread. Without `isVerboseMode` only warnings and worse are shown.
    virtual void Print(bool isVerboseMode, const std::shared_ptr<const LogData>& line,
                       const engine::Object* context) = 0;
};

}  // namespace framework
