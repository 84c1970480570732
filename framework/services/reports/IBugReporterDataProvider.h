#pragma once

#include <string>

#include "framework/core/OrderedMap.h"

namespace framework {

/// How the game lies on the device.
enum class ScreenshotType { Portrait = 0, Landscape = 1 };

/// What a game adds to its bug reports, and where they go.
class IBugReporterDataProvider {
public:
    virtual ~IBugReporterDataProvider() = default;

    /// Each entry becomes a line of the description.
    virtual OrderedMap<std::string, std::string> GetBugData() const = 0;
    virtual std::string ServerUrl() const = 0;
    virtual ScreenshotType GetScreenshotType() const = 0;
};

}  // namespace framework
