#pragma once

#include "framework/services/reports/BugReporterInitializer.h"

namespace client {

/// Sends bug reports from testers to the game's server, with the player's id.
class BugReporterInitializer final : public framework::BugReporterInitializer {
public:
    static void Describe(engine::Descriptor<BugReporterInitializer>& d) {
        d.Base<framework::BugReporterInitializer>();
    }

    framework::OrderedMap<std::string, std::string> GetBugData() const override;
    std::string ServerUrl() const override;
    framework::ScreenshotType GetScreenshotType() const override {
        return framework::ScreenshotType::Portrait;
    }
};

}  // namespace client
