#pragma once

#include <string>

#include "framework/core/OrderedMap.h"

namespace framework {

/// The orientation of the game's screenshots.
enum class ScreenshotType { Portrait = 0, Landscape = 1 };

/// Provides the game's data for bug reports and the address of the server that receives them.
class IBugReporterDataProvider {
public:
    virtual ~IBugReporterDataProvider() = default;

    /// Each entry becomes a line of the report's description.
    virtual OrderedMap<std::string, std::string> GetBugData() const = 0;
    virtual std::string ServerUrl() const = 0;
    virtual ScreenshotType GetScreenshotType() const = 0;
};

}  // namespace framework
